#pragma once

#include <functional>
#include <vector>

#include "engine/system/Network.h"
#include "practice/Server.h"

namespace Practice {

// The way to a server in the same process, without sockets or threads: what the client sent in one frame is answered
// when the next begins, however fast frames follow each other. Other addresses go to the real network.
class DirectNetwork : public Network {
public:
    static constexpr char AUTHORITY[] = "practice.invalid";

    explicit DirectNetwork(Server& server) : server(server) {}

    // Hands everything that is on its way to the server.
    void Deliver();

    std::shared_ptr<HttpRequest> Fetch(HttpCall call) override;
    std::shared_ptr<WebSocketLine> Connect(const std::string& url) override;
    std::unique_ptr<DatagramSocket> Bind(int localPort) override { return Outside().Bind(localPort); }

private:
    using Errands = std::vector<std::function<void(Server&)>>;
    class ClientEnd;
    class ServerEnd;

    Network& Outside();

    Server& server;
    std::shared_ptr<Errands> errands = std::make_shared<Errands>();
    std::shared_ptr<Network> outside;
};

}  // namespace Practice
