#pragma once

#include <memory>
#include <string>

#include "practice/Server.h"

namespace Practice {

class DirectNetwork;
class Loopback;

// A practice server in the client's own process, on the loop's clock. Make it while an engine runs; it may outlive it.
class Host {
public:
    enum class Way {
        DIRECT,   // without sockets: each frame begins with nothing on its way
        SOCKETS,  // on a free port of 127.0.0.1
    };

    Host(const Server::Options& options, Way way);
    ~Host();

    // Points the running engine's settings at this server and lets it work at the start of each frame. Once for every
    // engine, before the game begins.
    void Attach();

    std::string SocketUrl() const;

    Server server;

private:
    void Step();

    std::shared_ptr<DirectNetwork> direct;
    std::unique_ptr<Loopback> loopback;
    Object subscriber;
    double lastTime = 0;
};

}  // namespace Practice
