#pragma once
#include <atomic>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

struct HttpCall {
    std::string url;                  // http:// or https://
    std::optional<std::string> body;  // with a body it is a POST
    HttpHeaders headers;
    double connectTimeout = 10;  // seconds on the machine's own clock
    double idleTimeout = 20;     // without a byte moving
};

// A request on its way: ask IsDone() once a frame. It always ends, and one that is dropped before is harmless.
class HttpRequest {
public:
    bool IsDone() const { return done.load(std::memory_order_acquire); }
    // Empty on success; a status other than 2xx is an error such as "404 Not Found". All are empty until it is done.
    std::string Error() const { return IsDone() ? error : std::string(); }
    int Status() const { return IsDone() ? status : 0; }
    const std::string& Text() const;

    // For the network, once, from any thread.
    void Finish(int status, std::string body, std::string error);

private:
    std::atomic<bool> done = false;
    int status = 0;
    std::string body;
    std::string error;
};

namespace Http {

std::shared_ptr<HttpRequest> Get(std::string url);
std::shared_ptr<HttpRequest> Post(std::string url, std::string body, HttpHeaders headers = {});

}  // namespace Http
