/*
 * Connects a client to the server within the process. What the client does on its line becomes an
 * errand in a shared list, which Deliver runs on the server; what the server sends goes straight
 * to the client's callbacks. Pages are answered at once from the server's content, and addresses
 * of other hosts go to the real network.
 */
#include "practice/lines/DirectNetwork.h"

namespace Practice {
namespace {

constexpr char REFUSED[] = "Connection refused";

// What follows the host, when the address is the server's.
std::optional<std::string> TargetOf(const std::string& url) {
    const std::string host = std::string("://") + DirectNetwork::AUTHORITY + "/";
    const size_t at = url.find("://");
    if (at == url.npos || url.compare(at, host.size(), host) != 0) return std::nullopt;
    return url.substr(at + host.size() - 1);
}

}  // namespace

// The end that the server holds. It refers to the client weakly, since the client's end owns this
// one and a strong reference back would keep both alive for good. Messages for a client that is
// gone are dropped.
class DirectNetwork::ServerEnd : public Line {
public:
    void Send(std::string bytes) override {
        if (const auto line = client.lock()) line->OnMessage(std::move(bytes));
    }
    void Close() override {
        if (const auto line = client.lock()) line->OnClose();
    }

    std::weak_ptr<WebSocketLine> client;
};

class DirectNetwork::ClientEnd : public WebSocketLine {
public:
    ClientEnd(std::shared_ptr<Errands> errands, std::shared_ptr<ServerEnd> other)
        : errands(std::move(errands)), other(std::move(other)) {}

    void Send(std::string bytes) override {
        if (!IsConnected()) return;
        errands->push_back([end = other, bytes = std::move(bytes)](Server& server) { server.Received(*end, bytes); });
    }
    // The client's side closes at once, while the server hears of it at the next Deliver, after
    // all that was sent before.
    void Close() override {
        OnClose();
        errands->push_back([end = other](Server& server) { server.Closed(*end); });
    }

private:
    std::shared_ptr<Errands> errands;
    std::shared_ptr<ServerEnd> other;
};

void DirectNetwork::Deliver() {
    if (errands->empty()) return;
    // The list is emptied before it runs, as an errand can cause new ones; those wait for the next
    // call.
    for (const auto& errand : std::exchange(*errands, {})) Guard("practice server", [&] { errand(server); });
}

std::shared_ptr<WebSocketLine> DirectNetwork::Connect(const std::string& url) {
    if (!TargetOf(url)) return Outside().Connect(url);

    const auto serverEnd = std::make_shared<ServerEnd>();
    const auto clientEnd = std::make_shared<ClientEnd>(errands, serverEnd);
    serverEnd->client = clientEnd;
    // The outcome is decided at delivery, when the caller already holds its line. A silent server
    // calls nothing, so the client is left waiting.
    errands->push_back([serverEnd](Server& server) {
        const auto client = serverEnd->client.lock();
        if (!client || server.State() == Server::Presence::SILENT) return;
        if (server.State() == Server::Presence::STOPPED) return client->OnClose(REFUSED);
        server.Opened(serverEnd);
        client->OnOpen();
    });
    return clientEnd;
}

std::shared_ptr<HttpRequest> DirectNetwork::Fetch(HttpCall call) {
    const auto target = TargetOf(call.url);
    if (!target) return Outside().Fetch(std::move(call));

    // Files are there at once: a frame for each of the tables would be most of a first start.
    auto request = std::make_shared<HttpRequest>();
    if (auto page = server.content.Get(*target))
        request->Finish(200, std::move(*page), {});
    else
        request->Finish(404, {}, "404 Not Found");
    return request;
}

Network& DirectNetwork::Outside() {
    if (!outside) outside = Network::MakeDefault();
    return *outside;
}

}  // namespace Practice
