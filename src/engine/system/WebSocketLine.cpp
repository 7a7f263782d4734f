/*
 * Passes messages and state from the network's thread to the polling game. Each method holds the
 * mutex for its whole length, so no caller sees a change half done.
 */
#include "engine/system/WebSocketLine.h"

std::optional<std::string> WebSocketLine::Take() {
    const std::lock_guard lock(mutex);
    if (messages.empty()) return {};
    std::string oldest = std::move(messages.front());
    messages.pop_front();
    return oldest;
}

bool WebSocketLine::IsConnected() const {
    const std::lock_guard lock(mutex);
    return connected;
}

bool WebSocketLine::IsClosed() const {
    const std::lock_guard lock(mutex);
    return closed;
}

std::string WebSocketLine::Error() const {
    const std::lock_guard lock(mutex);
    return error;
}

void WebSocketLine::OnOpen() {
    const std::lock_guard lock(mutex);
    // An opening reported after the game has closed the line does not revive it.
    connected = !closed;
}

void WebSocketLine::OnMessage(std::string bytes) {
    const std::lock_guard lock(mutex);
    if (!closed) messages.push_back(std::move(bytes));
}

void WebSocketLine::OnClose(std::string reason) {
    const std::lock_guard lock(mutex);
    // The first close wins and its reason stays, even an empty one. Messages queued before it
    // remain for Take().
    if (std::exchange(closed, true)) return;
    connected = false;
    error = std::move(reason);
}
