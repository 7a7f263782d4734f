#pragma once
#include <string>
#include <string_view>

// The parts of an http, https, ws or wss address.
struct Url {
    // Throws GameError on another scheme, a missing host, a bad port or a control character.
    explicit Url(std::string_view text);

    bool IsSecure() const { return scheme == "https" || scheme == "wss"; }

    std::string scheme;
    std::string authority;  // host and port as written
    std::string host;
    std::string port;
    std::string target;  // path and query, with blanks and letters outside ASCII escaped
};
