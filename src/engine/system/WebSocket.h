#pragma once
#include <memory>
#include <optional>
#include <string>

class WebSocketLine;

// One attempt to connect to a ws:// or wss:// address, and the connection that comes of it. The network's thread
// fills its flags and its queue; the game polls them. Dropping it closes it.
class WebSocket {
public:
    explicit WebSocket(std::string url);  // throws "Unsupported protocol: " and the scheme
    ~WebSocket() { Close(); }
    WebSocket(const WebSocket&) = delete;
    WebSocket& operator=(const WebSocket&) = delete;

    void Connect();  // returns at once; a second call does nothing
    // At once IsClosed(); what was sent before still goes out. Nothing before Connect().
    void Close();

    // One binary message. Throws before Connect(); on a line that is not open the message is lost.
    void Send(std::string bytes);
    void SendString(std::string text) { Send(std::move(text)); }
    // The oldest message, also after the line has closed.
    std::optional<std::string> Recv();
    std::optional<std::string> RecvString() { return Recv(); }

    bool IsConnected() const;
    bool IsClosed() const;      // also after a failed attempt
    std::string Error() const;  // empty when there was none

private:
    std::string url;
    std::shared_ptr<WebSocketLine> line;
};
