#pragma once
#include <deque>
#include <mutex>
#include <optional>
#include <string>

// The state that a WebSocket shares with the network that serves it; either may let go first.
class WebSocketLine {
public:
    virtual ~WebSocketLine() = default;

    // From the game.
    virtual void Send(std::string bytes) = 0;
    virtual void Close() = 0;
    std::optional<std::string> Take();
    bool IsConnected() const;
    bool IsClosed() const;
    std::string Error() const;

    // From the network, on any thread. Nothing follows the first OnClose.
    void OnOpen();
    void OnMessage(std::string bytes);
    void OnClose(std::string error = {});

private:
    mutable std::mutex mutex;
    std::deque<std::string> messages;
    bool connected = false;
    bool closed = false;
    std::string error;
};
