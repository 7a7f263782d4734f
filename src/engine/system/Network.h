#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/system/Http.h"
#include "engine/system/Replaceable.h"
#include "engine/system/WebSocketLine.h"

// A bound UDP port.
class DatagramSocket {
public:
    virtual ~DatagramSocket() = default;
    virtual void Send(const std::string& address, int port, std::string_view bytes) = 0;  // throws GameError
};

// The way out of the process. Game code uses it through Http and WebSocket; tests may put a RecordedNetwork in place.
class Network : public Replaceable<Network> {
public:
    // The real network, served by one thread that starts with the first request.
    static std::shared_ptr<Network> MakeDefault();

    virtual std::shared_ptr<HttpRequest> Fetch(HttpCall call) = 0;
    virtual std::shared_ptr<WebSocketLine> Connect(const std::string& url) = 0;
    virtual std::unique_ptr<DatagramSocket> Bind(int localPort) = 0;  // none when the port is taken
};
