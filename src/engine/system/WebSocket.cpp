/*
 * Hands each call on to a line shared with the network, or answers with a default while Connect()
 * has not fetched one. Only the scheme is checked at construction.
 */
#include "engine/system/WebSocket.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/system/Network.h"

WebSocket::WebSocket(std::string address) : url(std::move(address)) {
    const std::string scheme = Text::Lower(url.substr(0, url.find(':')));
    if (scheme != "ws" && scheme != "wss") throw GameError("Unsupported protocol: " + scheme);
}

void WebSocket::Connect() {
    // The line is kept after it closes, so one WebSocket never connects a second time.
    if (!line) line = Network::Inst().Connect(url);
}

void WebSocket::Close() {
    if (!line || line->IsClosed()) return;
    line->Close();
    // Marks the line closed without waiting for the network; a reason that arrives later is
    // ignored.
    line->OnClose();
}

void WebSocket::Send(std::string bytes) {
    if (!line) throw GameError("The socket has not been connected.");
    if (line->IsConnected()) line->Send(std::move(bytes));
}

std::optional<std::string> WebSocket::Recv() {
    return line ? line->Take() : std::nullopt;
}

bool WebSocket::IsConnected() const {
    return line && line->IsConnected();
}

bool WebSocket::IsClosed() const {
    return line && line->IsClosed();
}

std::string WebSocket::Error() const {
    return line ? line->Error() : std::string();
}
