/*
 * Offers the server on a real port of this machine, for HTTP and WebSockets. One thread runs all
 * socket work as coroutines, and what concerns lines is posted as errands that Deliver runs on the
 * caller's thread. In the other direction, SocketLine posts outgoing messages to the sockets'
 * thread. The mutex guards the list of errands alone.
 */
#include "practice/lines/Loopback.h"

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <condition_variable>
#include <thread>

namespace Practice {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using asio::use_awaitable;
using asio::ip::tcp;
using Request = http::request<http::string_body>;

constexpr char SOCKET_PATH[] = "/api-event-socket";

// One WebSocket. The server calls it on the main thread; all else happens on the sockets' own.
class SocketLine : public Line, public std::enable_shared_from_this<SocketLine> {
public:
    explicit SocketLine(tcp::socket socket) : stream(std::move(socket)) {}

    void Send(std::string bytes) override { Queue(std::move(bytes)); }
    void Close() override { Queue(std::nullopt); }

    beast::websocket::stream<tcp::socket> stream;

private:
    // The message moves to the stream's executor, so the queue is touched on the sockets' thread
    // only. The captured pointer keeps the line alive until then.
    void Queue(std::optional<std::string> message) {
        asio::post(stream.get_executor(), [self = shared_from_this(), message = std::move(message)]() mutable {
            self->outgoing.push_back(std::move(message));
            // A length of 1 means that no write is under way. Otherwise the running one goes on to
            // this message when it ends, as a stream allows just one write at a time.
            if (self->outgoing.size() == 1) self->WriteNext();
        });
    }

    void WriteNext() {
        const auto self = shared_from_this();
        if (!outgoing.front()) return stream.async_close(beast::websocket::close_code::normal, [self](auto) {});
        stream.async_write(asio::buffer(*outgoing.front()), [self](beast::error_code, size_t) {
            // The text had to stay at the head until now, because the write refers to it without
            // copying.
            self->outgoing.pop_front();
            if (!self->outgoing.empty()) self->WriteNext();
        });
    }

    std::deque<std::optional<std::string>> outgoing;  // none: close, and stay at the head for good
};

}  // namespace

struct Loopback::Sockets {
    // A port of 0 lets the system choose a free one, which Port then tells.
    Sockets(Server& server, int port)
        : server(server), acceptor(io, {asio::ip::address_v4::loopback(), static_cast<uint16_t>(port)}) {}

    void Post(std::function<void()> errand) {
        const std::lock_guard lock(mutex);
        errands.push_back(std::move(errand));
        arrived.notify_one();
    }

    asio::awaitable<void> Listen() {
        while (true) {
            beast::error_code error;
            // An error is stored instead of thrown, so one failed accept does not end the
            // listening.
            tcp::socket socket = co_await acceptor.async_accept(asio::redirect_error(use_awaitable, error));
            if (!error) asio::co_spawn(io, Serve(std::move(socket)), asio::detached);
        }
    }

    // Any error ends the connection by its exception.
    asio::awaitable<void> Serve(tcp::socket socket) {
        socket.set_option(tcp::no_delay(true));
        beast::flat_buffer buffer;
        while (true) {
            Request request;
            co_await http::async_read(socket, buffer, request, use_awaitable);
            if (!beast::websocket::is_upgrade(request)) {
                const auto response = Respond(request);
                co_await http::async_write(socket, response, use_awaitable);
                if (!request.keep_alive()) co_return;
            } else if (server.State() != Server::Presence::SILENT) {
                // A stopped server drops the connection by leaving, which destroys the socket. A
                // silent one does not get here: the upgrade stays unanswered and the loop waits
                // for more.
                if (server.State() == Server::Presence::STOPPED || request.target() != SOCKET_PATH) co_return;
                const auto line = std::make_shared<SocketLine>(std::move(socket));
                co_await Talk(line, std::move(request));
                co_return;
            }
        }
    }

    http::response<http::string_body> Respond(const Request& request) const {
        auto page = server.content.Get(std::string(request.target()));
        http::response<http::string_body> response(page ? http::status::ok : http::status::not_found,
                                                   request.version());
        response.body() = std::move(page).value_or("");
        response.keep_alive(request.keep_alive());
        // Sets the length header from the body, so it has to come after the body is filled.
        response.prepare_payload();
        return response;
    }

    asio::awaitable<void> Talk(std::shared_ptr<SocketLine> line, Request upgrade) {
        line->stream.binary(true);
        // The upgrade request has already been read from the socket, so it is passed in. If the
        // handshake fails, the exception leaves before the server has heard of the line, and no
        // closing is reported.
        co_await line->stream.async_accept(upgrade, use_awaitable);
        TellOpened(line);
        try {
            for (beast::flat_buffer buffer;; buffer.clear()) {
                co_await line->stream.async_read(buffer, use_awaitable);
                TellReceived(line, beast::buffers_to_string(buffer.data()));
            }
        } catch (const boost::system::system_error&) {
            // An orderly close ends the reading by an exception too. The errand queues behind the
            // messages already received, so the server sees those first.
            TellClosed(line);
        }
    }

    // The errands hold the line by shared pointer, so it still exists when the server gets to
    // them, even if the connection has ended.
    void TellOpened(const std::shared_ptr<Line>& line) {
        Post([this, line] { server.Opened(line); });
    }
    void TellReceived(const std::shared_ptr<Line>& line, std::string text) {
        Post([this, line, text = std::move(text)] { server.Received(*line, text); });
    }
    void TellClosed(const std::shared_ptr<Line>& line) {
        Post([this, line] { server.Closed(*line); });
    }

    Server& server;
    // Declared before the acceptor and the errands, so that it is destroyed after them; both can
    // hold sockets that depend on it.
    asio::io_context io;
    tcp::acceptor acceptor;
    std::mutex mutex;
    std::condition_variable arrived;
    std::vector<std::function<void()>> errands;
    std::thread thread;
};

Loopback::Loopback(Server& server, int port) : sockets(std::make_unique<Sockets>(server, port)) {
    // Listening is set up before the thread starts, because run returns as soon as there is no
    // work.
    asio::co_spawn(sockets->io, sockets->Listen(), asio::detached);
    sockets->thread = std::thread([&io = sockets->io] { io.run(); });
}

Loopback::~Loopback() {
    sockets->io.stop();
    // After the join nothing else runs on the sockets, so the lines can be closed from here.
    sockets->thread.join();
    sockets->server.CloseLines();  // no socket may outlive its context
}

int Loopback::Port() const {
    return sockets->acceptor.local_endpoint().port();
}

// Runs what has arrived, waiting up to the given seconds for a first errand. With 0 it takes what
// is there and returns; with 0.5 it wakes as soon as something is posted.
void Loopback::Deliver(double wait) {
    std::unique_lock lock(sockets->mutex);
    if (wait > 0)
        sockets->arrived.wait_for(lock, std::chrono::duration<double>(wait), [&] { return !sockets->errands.empty(); });
    const auto errands = std::exchange(sockets->errands, {});
    // Released before the errands run, so that the sockets' thread can post meanwhile. What it
    // adds waits for the next call.
    lock.unlock();
    for (const auto& errand : errands) Guard("practice server", errand);
}

}  // namespace Practice
