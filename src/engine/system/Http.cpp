/*
 * Publishes a request's result from one thread to another, and turns plain GET and POST calls into
 * an HttpCall for the network in use.
 */
#include "engine/system/Http.h"

#include "engine/system/Network.h"

const std::string& HttpRequest::Text() const {
    static const std::string nothing;
    return IsDone() ? body : nothing;
}

void HttpRequest::Finish(int newStatus, std::string newBody, std::string newError) {
    status = newStatus;
    body = std::move(newBody);
    error = std::move(newError);
    // Stored last: whoever sees `done` through IsDone() also sees the three fields written before
    // it.
    done.store(true, std::memory_order_release);
}

std::shared_ptr<HttpRequest> Http::Get(std::string url) {
    return Network::Inst().Fetch({.url = std::move(url)});
}

std::shared_ptr<HttpRequest> Http::Post(std::string url, std::string body, HttpHeaders headers) {
    return Network::Inst().Fetch({.url = std::move(url), .body = std::move(body), .headers = std::move(headers)});
}
