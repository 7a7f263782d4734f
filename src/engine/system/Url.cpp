/*
 * Cuts an address up from front to back: scheme, authority, then path and query, each taken off
 * before the next is sought. Every check throws, so a finished Url has a known scheme, a host and
 * a port from 1 to 65535.
 */
#include "engine/system/Url.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

Url::Url(std::string_view text) {
    const size_t schemeEnd = text.find("://");
    scheme = Text::Lower(text.substr(0, schemeEnd));
    if (schemeEnd == text.npos || (scheme != "http" && scheme != "ws" && !IsSecure()))
        throw GameError("Unsupported protocol: " + scheme);
    // Covers the whole text, also the fragment that is dropped below.
    if (std::ranges::any_of(text, [](unsigned char c) { return c < ' '; })) throw GameError("Malformed URL");

    text.remove_prefix(schemeEnd + 3);
    text = text.substr(0, text.find('#'));
    authority = text.substr(0, text.find_first_of("/?"));
    text.remove_prefix(authority.size());

    // An IPv6 host has colons of its own: "[::1]" ends in a bracket and so has no port, while in
    // "[::1]:8080" the last colon parts them.
    const size_t colon = authority.ends_with(']') ? authority.npos : authority.rfind(':');
    host = authority.substr(0, colon);
    if (host.starts_with('[') && host.ends_with(']')) host = host.substr(1, host.size() - 2);
    port = colon != authority.npos ? authority.substr(colon + 1) : IsSecure() ? "443" : "80";
    const int number = TryParseInt(port).value_or(0);
    // A port that is no number counts as 0 and fails the range.
    if (host.empty() || number < 1 || number > 65535) throw GameError("Malformed URL");

    if (!text.starts_with('/')) target = "/";
    // Unsigned, so that the bytes of UTF-8 lie above 0x7F instead of below zero. A blank becomes
    // "%20"; a "%" passes as it is, so what was escaped before is not escaped twice.
    for (const unsigned char letter : text)
        target +=
            letter > ' ' && letter < 0x7F ? std::string(1, static_cast<char>(letter)) : "%" + Text::Of(letter, "X2");
}
