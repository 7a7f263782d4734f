/*
 * Plays the far end of a connection for network tests. The constructor listens on a free loopback
 * port and then starts a thread, which accepts one client, does the TLS handshake if an identity
 * is given, and runs the test's script. The script talks through blocking reads and writes, which
 * work the same with and without TLS. The destructor waits for the script to end, so what it wrote
 * to the test's variables can be read after that.
 */
#pragma once
#include <arpa/inet.h>
#include <openssl/sha.h>
#include <openssl/ssl.h>
#include <unistd.h>

#include <csignal>
#include <functional>
#include <string>
#include <thread>

// A server for one connection that speaks HTTP and WebSocket by hand, on a thread of its own.
class LoopbackPeer {
public:
    // With a file that holds a certificate and its key it speaks TLS.
    LoopbackPeer(std::function<void(LoopbackPeer&)> script, const std::string& identity = {}) {
        // Writing to a client that has hung up would otherwise end the whole test process. This
        // holds for the process, not just this object.
        std::signal(SIGPIPE, SIG_IGN);
        port = BindAnyPort(listener);
        // Listening starts before the thread does, so a client can connect as soon as it knows the
        // port, even if accept has not been reached.
        listen(listener, 1);
        // Script and identity are copied, because the thread outlives the constructor's arguments.
        thread = std::thread([=, this] {
            connection = accept(listener, nullptr, nullptr);
            if (connection >= 0 && (identity.empty() || AcceptTls(identity))) script(*this);
            SSL_free(tls);
            close(connection);
        });
    }
    ~LoopbackPeer() {
        // Wakes a thread still waiting in accept, which then skips the script. The listener is
        // closed only after the join, as the thread uses it until then.
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
    }

    // Nothing on that socket, or on one accepted from it, waits longer than five seconds.
    static int BindAnyPort(int socket) {
        const timeval limit{5, 0};
        setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof limit);
        sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        if (bind(socket, reinterpret_cast<sockaddr*>(&address), size) != 0) return 0;
        // Port 0 let the system choose, so the real number has to be asked for.
        getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
        return ntohs(address.sin_port);
    }

    // Fewer bytes when the connection ends.
    std::string Read(size_t count) {
        std::string bytes;
        // Byte by byte, so that nothing beyond count is taken from the connection and lost to the
        // next read.
        for (char byte; bytes.size() < count && (tls ? SSL_read(tls, &byte, 1) : read(connection, &byte, 1)) == 1;)
            bytes += byte;
        return bytes;
    }

    std::string ReadHead() {
        std::string head;
        for (std::string byte; !head.ends_with("\r\n\r\n") && !(byte = Read(1)).empty();) head += byte;
        return head;
    }

    bool Write(const std::string& bytes) {
        return (tls ? SSL_write(tls, bytes.data(), static_cast<int>(bytes.size()))
                    : write(connection, bytes.data(), bytes.size())) > 0;
    }

    void AcceptWebSocket() {
        const std::string head = ReadHead();
        // The header name with its colon and space is 19 characters long, and the key is 16 bytes
        // in Base64, so 24 characters.
        const std::string key =
            head.substr(head.find("Sec-WebSocket-Key: ") + 19, 24) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
        uint8_t digest[SHA_DIGEST_LENGTH], answer[32];
        // The 20 bytes of the digest become 28 characters and a closing zero, which fit in the 32.
        EVP_EncodeBlock(answer, SHA1(reinterpret_cast<const uint8_t*>(key.data()), key.size(), digest), sizeof digest);
        Write("HTTP/1.1 101 Switching\r\nUpgrade: websocket\r\nConnection: upgrade\r\nSec-WebSocket-Accept: " +
              std::string(answer, answer + 28) + "\r\n\r\n");
    }

    // Frames of up to 125 bytes, as the digit of their kind (1 text, 2 binary, 8 close) and their payload.
    std::string ReadFrame() {
        // Two bytes of header and the four of the mask, which a client has to send with each
        // frame.
        const std::string head = Read(6);
        if (head.size() < 6) return {};
        std::string payload = Read(head[1] & 127);
        for (size_t i = 0; i < payload.size(); ++i) payload[i] ^= head[2 + i % 4];
        return std::to_string(head[0] & 15) + payload;
    }

    void WriteFrame(const std::string& frame) {
        // The first byte marks a final frame of the given kind. For "2notice" it is 0x82, followed
        // by length 6, as the digit is not part of the payload. A server sends no mask.
        Write(std::string{static_cast<char>(0x80 | (frame[0] - '0')), static_cast<char>(frame.size() - 1)} +
              frame.substr(1));
    }

    int port;

private:
    bool AcceptTls(const std::string& identity) {
        SSL_CTX* context = SSL_CTX_new(TLS_server_method());
        SSL_CTX_use_certificate_chain_file(context, identity.c_str());
        SSL_CTX_use_PrivateKey_file(context, identity.c_str(), SSL_FILETYPE_PEM);
        tls = SSL_new(context);
        // The connection object keeps its own hold on the context, so it can be released here.
        SSL_CTX_free(context);
        SSL_set_fd(tls, connection);
        return SSL_accept(tls) == 1;
    }

    int listener = socket(AF_INET, SOCK_STREAM, 0);
    int connection = -1;
    SSL* tls = nullptr;
    std::thread thread;
};
