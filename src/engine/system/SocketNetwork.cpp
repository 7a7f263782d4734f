// The real network. This is the one file of the client that knows Beast and Asio; all of its sockets live on one
// thread.
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/ip/udp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <thread>

#include "engine/base/Error.h"
#include "engine/system/Network.h"
#include "engine/system/Url.h"

namespace {
namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::awaitable;
using asio::use_awaitable;
using asio::ip::tcp;
using asio::ip::udp;
using PlainStream = beast::tcp_stream;
using SecureStream = beast::ssl_stream<PlainStream>;

// 256 MiB; a longer answer makes the request fail.
constexpr size_t maxBodySize = size_t{256} << 20;
constexpr size_t maxMessageSize = size_t{64} << 20;
constexpr double socketConnectTimeout = 10;
constexpr double socketCloseTimeout = 2;

// Rounds to whole milliseconds: 0.25 becomes 250.
std::chrono::milliseconds Seconds(double seconds) {
    return std::chrono::milliseconds(std::llround(seconds * 1000));
}

// For a system error this takes the message of the code alone, without the context that what() may
// add.
std::string Describe(const std::exception& error) {
    const auto* system = dynamic_cast<const boost::system::system_error*>(&error);
    return system ? system->code().message() : error.what();
}

// The thread and what its sockets share. Only the game's thread owns it, so it never ends on its own thread.
class Hub {
public:
    ~Hub() {
        // Stopping makes run() return even though work is pending. Without it the join would wait
        // forever, because the work guard keeps run() going.
        io.stop();
        thread.join();
    }

    // Trusts the system's certificates. On the hub's thread only.
    asio::ssl::context& Tls() {
        // Made at the first secure connection. No lock is needed, as one thread uses it.
        if (!tls) {
            tls.emplace(asio::ssl::context::tls_client);
            SSL_CTX_set_min_proto_version(tls->native_handle(), TLS1_2_VERSION);
            tls->set_default_verify_paths();
            tls->set_verify_mode(asio::ssl::verify_peer);
        }
        return *tls;
    }

    // Declared before `io` so that it is destroyed after it: coroutines still suspended go down
    // with `io`, and their secure streams were made from this context.
    std::optional<asio::ssl::context> tls;
    asio::io_context io{1};

private:
    // Keeps run() from returning while there is nothing to do, such as before the first request.
    asio::executor_work_guard<asio::io_context::executor_type> work = asio::make_work_guard(io);
    // Must stay the last member: the thread starts at once and uses `io`, which has to be
    // complete, with its work guard, by then.
    std::thread thread{[this] { io.run(); }};
};

// Connects. The time-out stays set for what follows.
awaitable<void> Open(PlainStream& stream, const Url& url, double timeout) {
    tcp::resolver resolver(stream.get_executor());
    const auto endpoints = co_await resolver.async_resolve(url.host, url.port, use_awaitable);
    // The time counts from here, after the name is resolved, and for a secure stream it also
    // covers the handshake.
    stream.expires_after(Seconds(timeout));
    co_await stream.async_connect(endpoints, use_awaitable);
    stream.socket().set_option(tcp::no_delay(true));
}

awaitable<void> Open(SecureStream& stream, const Url& url, double timeout) {
    co_await Open(stream.next_layer(), url, timeout);
    // Both settings must come before the handshake: the first tells the server which host is
    // wanted, the second checks that its certificate is for that host.
    SSL_set_tlsext_host_name(stream.native_handle(), url.host.c_str());
    stream.set_verify_callback(asio::ssl::host_name_verification(url.host));
    co_await stream.async_handshake(asio::ssl::stream_base::client, use_awaitable);
}

// --- HTTP

using HttpMessage = http::request<http::string_body>;
using HttpAnswer = http::response<http::string_body>;

HttpMessage Compose(const HttpCall& call, const Url& url) {
    HttpMessage message(call.body ? http::verb::post : http::verb::get, url.target, 11);
    message.set(http::field::host, url.authority);
    // Each request has a connection of its own, so the server is asked to close it afterwards.
    message.keep_alive(false);
    if (call.body) {
        message.set(http::field::content_type, "application/x-www-form-urlencoded");
        message.body() = *call.body;
    }
    for (const auto& [name, value] : call.headers) {
        // A line break would end the field early and turn the rest into another header.
        if ((name + value).find_first_of("\r\n") != std::string::npos) throw GameError("Malformed header field");
        // Replaces a field of the same name, so a caller's Content-Type wins over the form type
        // set above.
        message.set(name, value);
    }
    // Derives Content-Length from the body, so it has to follow the body's assignment.
    message.prepare_payload();
    return message;
}

template <class Stream>
awaitable<HttpAnswer> Exchange(Stream& stream, const HttpCall& call, const Url& url) {
    // Composed before connecting, so a malformed header fails without any traffic. The serializer
    // below refers to this message, which must outlive it.
    const HttpMessage message = Compose(call, url);
    co_await Open(stream, url, call.connectTimeout);

    http::request_serializer<http::string_body> serializer(message);
    while (!serializer.is_done()) {
        // Renewed before every partial write, and likewise for reads. With an idle limit of 20
        // seconds a transfer may take minutes, as long as no single step takes more than 20.
        beast::get_lowest_layer(stream).expires_after(Seconds(call.idleTimeout));
        co_await http::async_write_some(stream, serializer, use_awaitable);
    }

    beast::flat_buffer buffer;
    buffer.reserve(65536);
    http::response_parser<http::string_body> parser;
    parser.body_limit(maxBodySize);
    while (!parser.is_done()) {
        beast::get_lowest_layer(stream).expires_after(Seconds(call.idleTimeout));
        co_await http::async_read_some(stream, buffer, parser, use_awaitable);
    }
    co_return parser.release();
}

// Runs one request from address to result on the hub's thread. The call is taken by value because
// the coroutine goes on after Fetch has returned. Both the normal path and the handler end in
// Finish, so a waiting caller learns of failures too.
awaitable<void> Serve(Hub& hub, HttpCall call, std::shared_ptr<HttpRequest> request) {
    try {
        const Url url(call.url);
        if (!url.scheme.starts_with("http")) throw GameError("Unsupported protocol: " + url.scheme);
        HttpAnswer answer;
        if (url.IsSecure()) {
            SecureStream stream(hub.io, hub.Tls());
            answer = co_await Exchange(stream, call, url);
        } else {
            PlainStream stream(hub.io);
            answer = co_await Exchange(stream, call, url);
        }
        const int status = static_cast<int>(answer.result_int());
        // 204 / 100 is 2 and gives no error; 404 gives "404 Not Found". Redirects are not
        // followed, so a 301 is an error as well. The body is handed over in either case.
        const std::string error = status / 100 == 2 ? "" : std::to_string(status) + " " + std::string(answer.reason());
        request->Finish(status, std::move(answer.body()), error);
    } catch (const std::exception& error) {
        // Status 0 means that no complete answer came.
        request->Finish(0, "", Describe(error));
    }
}

// --- WebSocket

// A connection, as far as the game's calls reach it on the hub's thread.
class Link {
public:
    virtual ~Link() = default;
    virtual void Write(std::string bytes) = 0;
    virtual void Shut() = 0;
};

// What both threads know of a connection.
class Line : public WebSocketLine, public std::enable_shared_from_this<Line> {
public:
    // The hub is held weakly, so a line that the game keeps does not keep the network's thread
    // running.
    explicit Line(std::weak_ptr<Hub> hub) : hub(std::move(hub)) {}

    void Send(std::string bytes) override {
        WithLink([bytes = std::move(bytes)](Link& link) mutable { link.Write(std::move(bytes)); });
    }

    void Close() override {
        WithLink([](Link& link) { link.Shut(); });
    }

    std::weak_ptr<Link> link;  // on the hub's thread only

private:
    template <class Work>
    void WithLink(Work work) {
        // Carries a call from the game's thread to the hub's. The link is looked up there, when
        // the work runs, and not here, since it may end in between. If the hub or the link is
        // gone, the call does nothing.
        if (const auto running = hub.lock())
            asio::post(running->io, [self = shared_from_this(), work = std::move(work)]() mutable {
                if (const auto alive = self->link.lock()) work(*alive);
            });
    }

    std::weak_ptr<Hub> hub;
};

// One connection. It lives as long as it reads or writes.
template <class Stream>
class StreamLink : public Link, public std::enable_shared_from_this<StreamLink<Stream>> {
public:
    // Makes the link, lets the line find it and starts its coroutine. The link owns the line while
    // the line holds the link weakly, so they don't keep each other alive. `more` carries the TLS
    // context for a secure stream and is empty for a plain one.
    template <class... A>
    static void Start(std::shared_ptr<Line> line, Url url, asio::io_context& io, A&... more) {
        const auto link = std::make_shared<StreamLink>(line, std::move(url), io, more...);
        line->link = link;
        link->Spawn(link->Run());
    }

    template <class... A>
    StreamLink(std::shared_ptr<Line> line, Url url, asio::io_context& io, A&... more)
        : line(std::move(line)), url(std::move(url)), socket(io, more...), patience(io) {}

    void Write(std::string bytes) override {
        outbox.push_back(std::move(bytes));
        StartWriting();
    }

    // Ends the connection from this side. Before it is open there is nobody to say goodbye to and
    // the socket is closed at once. Once open, what is queued goes out first, then the close
    // message, and the timer cuts the socket if that takes more than 2 seconds.
    void Shut() override {
        if (std::exchange(shutting, true)) return;
        if (!open) return Cut();
        patience.expires_after(Seconds(socketCloseTimeout));
        patience.async_wait([self = this->shared_from_this()](beast::error_code) { self->Cut(); });
        // If a Flush is already running this does nothing, but that Flush sees `shutting` when its
        // queue is empty and sends the close.
        StartWriting();
    }

private:
    void Spawn(awaitable<void> work) {
        // The handler's `self` keeps the link alive until the coroutine ends. It also drops the
        // coroutine's exception, so a failed write does not travel up into the hub's thread.
        asio::co_spawn(patience.get_executor(), std::move(work),
                       [self = this->shared_from_this()](std::exception_ptr) {});
    }

    // Pending operations on the socket end with an error, which is how Run gets out of its wait.
    void Cut() { beast::get_lowest_layer(socket).close(); }

    void StartWriting() {
        // Beast allows one write at a time on a stream. While Flush runs, new messages just join
        // the outbox and it picks them up.
        if (!std::exchange(writing, true)) Spawn(Flush());
    }

    // The life of a connection: connect, handshake, read until something fails, then report the
    // end through OnClose.
    awaitable<void> Run() {
        std::string error;
        try {
            co_await Open(socket.next_layer(), url, socketConnectTimeout);
            // `shutting` is tested again after each wait, because Shut can run while this
            // coroutine is suspended. During the name lookup, for example, closing the socket does
            // not stop the connect that follows.
            if (!shutting) co_await socket.async_handshake(url.authority, url.target, use_awaitable);
            if (!shutting) co_await Listen();
        } catch (const std::exception& failure) {
            const auto* system = dynamic_cast<const boost::system::system_error*>(&failure);
            // The error stays empty when this side asked for the end or the peer closed in the
            // regular way.
            if (!shutting && !(system && system->code() == websocket::error::closed)) error = Describe(failure);
        }
        // Ends the wait of a pending close timer, whose handler would otherwise hold the link for
        // the rest of the 2 seconds.
        patience.cancel();
        Cut();
        line->OnClose(error);
    }

    awaitable<void> Listen() {
        // Lifts the time-out left over from connecting, which would otherwise cut a quiet
        // connection after 10 seconds.
        beast::get_lowest_layer(socket).expires_never();
        socket.binary(true);
        // Sends each message as a single frame.
        socket.auto_fragment(false);
        socket.read_message_max(maxMessageSize);
        open = true;
        line->OnOpen();

        // Has no exit of its own: a close or a failure throws out of the read. The buffer is
        // cleared because each read appends to it.
        for (beast::flat_buffer buffer;; buffer.clear()) {
            co_await socket.async_read(buffer, use_awaitable);
            line->OnMessage(beast::buffers_to_string(buffer.data()));
        }
    }

    // A write that fails leaves `writing` set; the read fails with it and reports the end.
    awaitable<void> Flush() {
        // A message is removed only after its write is done, since the buffer points into it.
        // Messages added at the back meanwhile don't move the one at the front.
        for (; !outbox.empty(); outbox.pop_front()) {
            const auto message = asio::buffer(outbox.front());
            co_await socket.async_write(message, use_awaitable);
        }
        const websocket::close_reason normal(websocket::close_code::normal);
        // When shutting, `writing` stays set, so no further Flush can start after the close
        // message.
        if (shutting)
            co_await socket.async_close(normal, use_awaitable);
        else
            writing = false;
    }

    std::shared_ptr<Line> line;
    Url url;
    websocket::stream<Stream, false> socket;
    asio::steady_timer patience;  // for a peer that does not answer the close
    std::deque<std::string> outbox;
    bool open = false;
    bool writing = false;
    bool shutting = false;
};

void StartLink(Hub& hub, const std::shared_ptr<Line>& line, const std::string& address) {
    try {
        if (const Url url(address); url.IsSecure())
            StreamLink<SecureStream>::Start(line, url, hub.io, hub.Tls());
        else
            StreamLink<PlainStream>::Start(line, url, hub.io);
    } catch (const std::exception& error) {
        // A malformed address ends like a failed connection, with OnClose on the hub's thread, and
        // not with an exception out of Connect.
        line->OnClose(Describe(error));
    }
}

// --- UDP

// Sends on the caller's thread and never waits.
class Port : public DatagramSocket {
public:
    explicit Port(int localPort) : socket(io, udp::v4()) {
        socket.bind(udp::endpoint(udp::v4(), static_cast<uint16_t>(localPort)));
        // When the system's send buffer is full, the send fails instead of blocking.
        socket.non_blocking(true);
    }

    void Send(const std::string& address, int port, std::string_view bytes) override {
        try {
            // The last address is remembered, so repeated sends to it need no lookup. It is noted
            // after the lookup succeeds, so a failed one is tried again.
            if (address != resolvedAddress) {
                // The "0" merely fills the resolver's port argument; the real port is added when
                // sending.
                resolved = udp::resolver(io).resolve(udp::v4(), address, "0")->endpoint().address();
                resolvedAddress = address;
            }
            socket.send_to(asio::buffer(bytes), udp::endpoint(resolved, static_cast<uint16_t>(port)));
        } catch (const std::exception& error) {
            throw GameError(Describe(error));
        }
    }

private:
    asio::io_context io;
    udp::socket socket;
    std::string resolvedAddress;
    asio::ip::address resolved;
};

class SocketNetwork : public Network {
public:
    std::shared_ptr<HttpRequest> Fetch(HttpCall call) override {
        const auto request = std::make_shared<HttpRequest>();
        Hub& running = Running();
        asio::co_spawn(running.io, Serve(running, std::move(call), request), asio::detached);
        return request;
    }

    std::shared_ptr<WebSocketLine> Connect(const std::string& url) override {
        Hub& running = Running();
        const auto line = std::make_shared<Line>(hub);
        // The plain reference to the hub holds because its destructor stops and joins the thread
        // before any member goes away.
        asio::post(running.io, [&running, line, url] { StartLink(running, line, url); });
        return line;
    }

    std::unique_ptr<DatagramSocket> Bind(int localPort) override {
        try {
            return std::make_unique<Port>(localPort);
        } catch (const boost::system::system_error&) {
            // Whatever keeps the socket from being opened or bound gives null, a taken port among
            // them.
            return nullptr;
        }
    }

private:
    Hub& Running() {
        if (!hub) hub = std::make_shared<Hub>();
        return *hub;
    }

    std::shared_ptr<Hub> hub;
};
}  // namespace

std::shared_ptr<Network> Network::MakeDefault() {
    return std::make_shared<SocketNetwork>();
}
