/*
 * Answers requests at once from a table of pages and records requests, connections and datagrams
 * for a test to look at. Its ports write back into the network that bound them, so they depend on
 * that network still being in use.
 */
#include "engine/system/RecordedNetwork.h"

#include "engine/base/Error.h"

namespace {
struct RecordedPort : DatagramSocket {
    RecordedPort(RecordedNetwork& network, int localPort) : network(network), localPort(localPort) {}

    void Send(const std::string& address, int port, std::string_view bytes) override {
        // The address is compared first, since a network that was replaced may be gone and its
        // fields must not be read.
        if (&network != Network::Shared().get() || network.datagramsFail) throw GameError("Network is unreachable");
        network.datagrams.push_back({localPort, address, port, std::string(bytes)});
    }

    RecordedNetwork& network;  // only while it is the one in use
    int localPort;
};
}  // namespace

std::shared_ptr<HttpRequest> RecordedNetwork::Fetch(HttpCall call) {
    const auto request = std::make_shared<HttpRequest>();
    // Looked up before `call` is moved away below. "page?x=1" finds the entry "page"; without a
    // "?" the whole address is the key.
    const auto page = pages.find(call.url.substr(0, call.url.find('?')));
    fetched.push_back({std::move(call), request});
    if (holdRequests) return request;

    if (page == pages.end())
        request->Finish(404, "", "404 Not Found");
    else
        request->Finish(200, page->second, "");
    return request;
}

std::shared_ptr<WebSocketLine> RecordedNetwork::Connect(const std::string& url) {
    lines.push_back(std::make_shared<Line>());
    lines.back()->url = url;
    return lines.back();
}

std::unique_ptr<DatagramSocket> RecordedNetwork::Bind(int localPort) {
    // With bindFailures at 2, two calls return null and the third gives a port.
    if (bindFailures <= 0) return std::make_unique<RecordedPort>(*this, localPort);
    --bindFailures;
    return nullptr;
}
