/*
 * Checks HTTP requests, WebSockets and datagrams against real sockets on the loopback address. A
 * test gives a LoopbackPeer a script, starts requests or sockets towards its port, and polls with
 * Eventually until they are done, since the network works beside the test. The parameter chooses
 * between plain connections and TLS, which changes both the scheme in Address and the identity
 * given to the peer.
 */
#include "engine/system/Network.h"

#include <gmock/gmock.h>

#include "engine/base/Time.h"
#include "engine/system/WebSocket.h"
#include "tests/engine/system/LoopbackPeer.h"
#include "tests/support/EngineTest.h"
#include "tests/support/ErrorOf.h"
#include "tests/support/ScratchFolder.h"

namespace {
using testing::HasSubstr;

// Looks about once a millisecond for some five seconds, and once more at the end, so a condition
// that never holds fails the test instead of hanging it.
bool Eventually(const std::function<bool()>& holds) {
    for (int i = 0; i < 5000 && !holds(); ++i) usleep(1000);
    return holds();
}

bool AreDone(std::initializer_list<std::shared_ptr<HttpRequest>> requests) {
    return Eventually([&] { return std::ranges::all_of(requests, [](auto& request) { return request->IsDone(); }); });
}

// Every test runs without TLS and with it.
struct NetworkTest : EngineTest, testing::WithParamInterface<bool> {
    NetworkTest() {
        if (!GetParam()) return;
        identity = NewIdentity("trusted");
        // OpenSSL takes its default trusted certificates from this file, so the test's own
        // certificate is accepted and others are not.
        setenv("SSL_CERT_FILE", identity.c_str(), 1);
    }
    ~NetworkTest() override { unsetenv("SSL_CERT_FILE"); }

    std::string NewIdentity(const std::string& name) const {
        const std::string file = folder.path + "/" + name;
        const std::string command = "openssl req -x509 -newkey ed25519 -nodes -subj /CN=" + name +
                                    " -addext subjectAltName=IP:127.0.0.1 -keyout - -out - 2>/dev/null > '" + file +
                                    "'";
        EXPECT_EQ(std::system(command.c_str()), 0);
        return file;
    }

    std::string Address(const std::string& scheme, int port, const std::string& host = "127.0.0.1") const {
        return scheme + (GetParam() ? "s://" : "://") + host + ":" + std::to_string(port);
    }

    ScratchFolder folder;
    std::string identity;
};

struct TlsTest : NetworkTest {};

// Sends the request back as the body of the answer, so a test can read what was really sent. The 4
// bytes are the length of "body", the only text posted here.
void AnswerWithTheRequest(LoopbackPeer& peer) {
    std::string request = peer.ReadHead();
    if (request.starts_with("POST")) request += peer.Read(4);
    peer.Write("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(request.size()) + "\r\n\r\n" + request);
}
}  // namespace

TEST_P(NetworkTest, GetAndPost) {
    const LoopbackPeer one(AnswerWithTheRequest, identity), two(AnswerWithTheRequest, identity);
    const auto get = Http::Get(Address("http", one.port) + "/a b?v=1#x");
    const auto post = Http::Post(Address("http", two.port), "body", {{"X-Name", "value"}});
    ASSERT_TRUE(AreDone({get, post}));
    EXPECT_EQ(get->Error() + post->Error(), "");
    // The space is encoded, and the part after # stays with the client.
    EXPECT_THAT(get->Text(), testing::StartsWith("GET /a%20b?v=1 HTTP/1.1\r\nHost: 127.0.0.1:"));
    EXPECT_THAT(post->Text(),
                testing::AllOf(HasSubstr("POST / "), HasSubstr("X-Name: value"), testing::EndsWith("\nbody")));
}

TEST_P(NetworkTest, ARequestThatFailsEndsWithAnError) {
    // A plain error status; an answer that promises 9 bytes but ends after 4, which TLS and plain
    // connections report differently; and a peer that says nothing.
    const std::pair<const char*, const char*> cases[] = {
        {"HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n", "404 Not Found"},
        {"HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf", GetParam() ? "truncated" : "partial"},
        {"", "timeout"},
    };
    for (const auto& [answer, error] : cases) {
        const LoopbackPeer peer(
            [text = std::string(answer)](LoopbackPeer& self) {
                self.ReadHead();
                // With no answer to give, the peer waits until the client hangs up. If it closed
                // first, the client would see a broken connection instead of a timeout.
                text.empty() ? self.Read(1).empty() : self.Write(text);
            },
            identity);
        const auto request =
            Network::Inst().Fetch({.url = Address("http", peer.port), .idleTimeout = *answer ? 5 : 0.05});
        ASSERT_TRUE(AreDone({request}));
        EXPECT_THAT(request->Error(), HasSubstr(error));
        // The half that did arrive must not pass for an answer.
        EXPECT_EQ(request->Text(), "");
    }
}

TEST_P(NetworkTest, NoAddressAndNoListenerAreErrors) {
    // The peer lives only for this line, so its port is free of listeners when the requests go
    // out.
    const int port = LoopbackPeer([](LoopbackPeer&) {}).port;
    const auto refused = Http::Get(Address("http", port)), foreign = Http::Get("file:///etc/hostname");
    // Sent as it stands, the line break would end the request line and add a header of the
    // caller's making.
    const auto forged = Http::Get(Address("http", port) + "/\r\nHost: other");
    WebSocket socket(Address("ws", port));
    socket.Connect();
    ASSERT_TRUE(AreDone({refused, foreign, forged}) && Eventually([&] { return socket.IsClosed(); }));
    EXPECT_EQ(refused->Error(), "Connection refused");
    EXPECT_EQ(foreign->Error(), "Unsupported protocol: file");
    EXPECT_EQ(forged->Error(), "Malformed URL");
    EXPECT_FALSE(socket.IsConnected());
    EXPECT_EQ(socket.Error(), "Connection refused");
    EXPECT_EQ(ErrorOf([] { WebSocket("http://127.0.0.1"); }), "Unsupported protocol: http");
}

TEST_P(NetworkTest, MessagesKeepTheirOrderAndOutliveThePeersClose) {
    const LoopbackPeer peer(
        [](LoopbackPeer& self) {
            self.AcceptWebSocket();
            // SendString sends binary frames, so "one" is read as "2one" and goes back as the text
            // of a new frame. The client therefore receives "2one", kind digit included.
            for (int i = 0; i < 2; ++i) self.WriteFrame("1" + self.ReadFrame());
            self.ReadFrame();
            self.WriteFrame("2notice");
            self.WriteFrame("8");
            self.ReadFrame();
        },
        identity);
    WebSocket socket(Address("ws", peer.port) + "/api-event-socket");
    socket.Connect();
    ASSERT_TRUE(Eventually([&] { return socket.IsConnected(); })) << socket.Error();
    socket.SendString("one");
    socket.SendString("two");
    // Releases the peer's third read, after which it sends the notice and closes.
    socket.SendString("go on");
    ASSERT_TRUE(Eventually([&] { return socket.IsClosed(); }));
    // The socket is closed by now, yet the messages that came before the close are still there to
    // be read, in order.
    for (const char* message : {"2one", "2two", "notice"}) EXPECT_EQ(socket.RecvString(), message);
    EXPECT_FALSE(socket.Recv() || socket.IsConnected());
}

TEST_P(NetworkTest, ADroppedSocketStillSendsWhatItWasGiven) {
    std::string heard;
    {
        const LoopbackPeer peer(
            [&](LoopbackPeer& self) {
                self.AcceptWebSocket();
                heard = self.ReadFrame();
                // Only the kind is kept, because a close frame may carry a payload.
                heard += self.ReadFrame().substr(0, 1);
            },
            identity);
        // Declared after the peer and so destroyed before it: the text must leave while the peer
        // still listens, and the peer's thread is joined before heard is compared.
        WebSocket socket(Address("ws", peer.port));
        socket.Connect();
        ASSERT_TRUE(Eventually([&] { return socket.IsConnected(); }));
        socket.SendString("last words");
    }
    EXPECT_EQ(heard, "2last words8");
}

TEST_P(NetworkTest, WhatHangsEndsWithItsSocketOrWithTheEngine) {
    std::atomic<int> asked = 0, ended = 0;
    const auto keepSilent = [&](LoopbackPeer& self) {
        self.ReadHead();
        ++asked;
        const double since = Time::Machine();
        // Returns when the client hangs up, or after the socket's own five seconds. The check
        // below tells the two apart.
        self.Read(1);
        EXPECT_LT(Time::Machine() - since, 4) << "the peer itself gives up after five seconds";
        ++ended;
    };
    const LoopbackPeer one(keepSilent, identity), two(keepSilent, identity), three(keepSilent, identity);
    WebSocket closed(Address("ws", one.port)), left(Address("ws", two.port));
    closed.Connect();
    left.Connect();
    Http::Get(Address("http", three.port));
    ASSERT_TRUE(Eventually([&] { return asked == 3; }));

    closed.Close();
    // Just one: closing a socket during its handshake must not disturb the other two.
    EXPECT_TRUE(Eventually([&] { return ended == 1; }));
    // Has to end both the pending socket and the request. Close is called afterwards to show that
    // a socket can outlive the engine.
    engine.reset();
    left.Close();
}

INSTANTIATE_TEST_SUITE_P(Secure, NetworkTest, testing::Bool());

TEST_P(TlsTest, RefusesAStrangersCertificateAndOneForAnotherHost) {
    // The first certificate is not in the trusted file. The second is, but it is reached as
    // localhost while it names 127.0.0.1.
    const LoopbackPeer stranger(AnswerWithTheRequest, NewIdentity("stranger")),
        misnamed(AnswerWithTheRequest, identity);
    const auto one = Http::Get(Address("http", stranger.port)),
               two = Http::Get(Address("http", misnamed.port, "localhost"));
    ASSERT_TRUE(AreDone({one, two}));
    EXPECT_THAT(one->Error(), HasSubstr("certificate"));
    EXPECT_THAT(two->Error(), HasSubstr("certificate"));
}

// Only with TLS, since a plain connection has no certificate to refuse.
INSTANTIATE_TEST_SUITE_P(Secure, TlsTest, testing::Values(true));

TEST(Datagram, ArrivesAndATakenPortIsNotBound) {
    const int collector = socket(AF_INET, SOCK_DGRAM, 0);
    // Also sets the receive limit of five seconds, so a lost datagram fails the read below instead
    // of blocking it.
    const int port = LoopbackPeer::BindAnyPort(collector);
    const std::shared_ptr<Network> network = Network::MakeDefault();
    // The collector holds this port already, so the result must be empty.
    EXPECT_FALSE(network->Bind(port));

    network->Bind(0)->Send("127.0.0.1", port, "a line");
    char bytes[16] = {};
    EXPECT_EQ(read(collector, bytes, sizeof bytes), 6);
    EXPECT_STREQ(bytes, "a line");
    close(collector);
}
