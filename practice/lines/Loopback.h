#pragma once

#include <memory>

#include "practice/Server.h"

namespace Practice {

// A port on 127.0.0.1 that speaks WebSocket and HTTP for a server. Its own thread serves sockets and files; messages
// wait until the main thread hands them to the server.
class Loopback {
public:
    // Port 0 takes a free one. Throws when the port is taken.
    Loopback(Server& server, int port);
    ~Loopback();

    int Port() const;

    // Hands over what has arrived; when nothing has, it first waits so many seconds of the machine at most.
    void Deliver(double wait = 0);

private:
    struct Sockets;
    std::unique_ptr<Sockets> sockets;
};

}  // namespace Practice
