#pragma once
#include <map>

#include "engine/system/Network.h"

// A network without sockets: it notes what is sent, and the test plays the other side.
class RecordedNetwork : public Network {
public:
    struct Fetched {
        HttpCall call;
        std::shared_ptr<HttpRequest> request;
    };

    // The test calls OnOpen, OnMessage and OnClose.
    struct Line : WebSocketLine {
        void Send(std::string bytes) override {
            if (IsConnected()) sent.push_back(std::move(bytes));
        }
        void Close() override { OnClose(); }

        std::string url;
        std::vector<std::string> sent;
    };

    struct Datagram {
        int localPort;
        std::string address;
        int port;
        std::string bytes;
    };

    std::shared_ptr<HttpRequest> Fetch(HttpCall call) override;
    std::shared_ptr<WebSocketLine> Connect(const std::string& url) override;
    std::unique_ptr<DatagramSocket> Bind(int localPort) override;

    // Bodies by address, without its query. Any other address is "404 Not Found".
    std::map<std::string, std::string> pages;
    bool holdRequests = false;  // leaves each request for the test to Finish
    std::vector<Fetched> fetched;
    std::vector<std::shared_ptr<Line>> lines;

    int bindFailures = 0;  // so many binds fail
    bool datagramsFail = false;
    std::vector<Datagram> datagrams;
};
