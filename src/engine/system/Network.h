#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/system/Http.h"
#include "engine/system/Replaceable.h"
#include "engine/system/WebSocketLine.h"

// A bound UDP port.
class DatagramSocket {
public:
    virtual ~DatagramSocket() = default;
    virtual void Send(const std::string& address, int port, std::string_view bytes) = 0;  // throws GameError
};

// What is on its way, for a headless run that begins a frame only when the line is quiet: Pending() is 0 and each
// socket's counts equal those of the server's end, found by its port.
struct NetworkTraffic {
    struct Socket {
        int localPort = 0;
        uint64_t sent = 0;      // messages given to Send
        uint64_t received = 0;  // messages that reached the queue, read or not
    };

    int requests = 0;    // HTTP requests that are not done
    int connecting = 0;  // sockets that have neither opened nor failed
    int closing = 0;     // sockets that were closed here and have not ended yet
    std::vector<Socket> open;

    int Pending() const { return requests + connecting + closing; }
};

// The way out of the process. Game code uses it through Http and WebSocket; tests may put a RecordedNetwork in place.
class Network : public Replaceable<Network> {
public:
    // The real network, served by one thread that starts with the first request.
    static std::shared_ptr<Network> MakeDefault();

    virtual std::shared_ptr<HttpRequest> Fetch(HttpCall call) = 0;
    virtual std::shared_ptr<WebSocketLine> Connect(const std::string& url) = 0;
    virtual std::unique_ptr<DatagramSocket> Bind(int localPort) = 0;  // none when the port is taken
    virtual NetworkTraffic Traffic() const = 0;
};
