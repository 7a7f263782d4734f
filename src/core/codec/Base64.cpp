/*
 * Converts between bytes and Base64, three bytes to four letters at a time. Encode writes into a
 * text already full of "=", so the fill needs no step of its own. Decode first tries the text as
 * it is and makes a copy without white space only if that fails, which spares clean input the
 * copy.
 */
#include "core/codec/Base64.h"

#include "engine/base/Error.h"

namespace Core::Base64 {
namespace {
constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// The six bits of each letter; -1 for any other byte.
constexpr std::array<int8_t, 256> sextets = [] {
    std::array<int8_t, 256> table;
    table.fill(-1);
    for (int8_t i = 0; i < 64; ++i) table[alphabet[i]] = i;
    return table;
}();

// Three bytes from four letters; false when one is no letter.
inline bool DecodeGroup(const char* from, char* to) {
    const int8_t* table = sextets.data();
    const auto* in = reinterpret_cast<const uint8_t*>(from);
    // A -1 sets the sign bit, and OR keeps it, so a single test of the result covers all four
    // letters. "TWFu" gives 19, 22, 5 and 46, which join to 0x4D616E, "Man".
    const int bits = table[in[0]] << 18 | table[in[1]] << 12 | table[in[2]] << 6 | table[in[3]];
    to[0] = static_cast<char>(bits >> 16);
    to[1] = static_cast<char>(bits >> 8);
    to[2] = static_cast<char>(bits);
    return bits >= 0;
}

std::optional<std::string> DecodeWithoutBlanks(std::string_view text) {
    if (text.size() % 4 != 0) return {};
    if (text.empty()) return "";

    std::string bytes(text.size() / 4 * 3, '\0');
    // The last group is set apart because only it may hold "="; the empty text has returned
    // already, so the subtraction cannot wrap.
    const char* const last = text.data() + text.size() - 4;
    char* to = bytes.data();
    for (const char* from = text.data(); from != last; from += 4, to += 3)
        if (!DecodeGroup(from, to)) return {};

    const size_t fill = text.ends_with("==") ? 2 : text.ends_with('=');
    // "A" stands for six zero bits: "TWE=" is read as "TWEA", and the one surplus byte is cut off
    // below. An "=" anywhere else is no letter and fails.
    const std::string lastGroup = std::string(last, 4 - fill).append(fill, 'A');
    if (!DecodeGroup(lastGroup.data(), to)) return {};
    bytes.resize(bytes.size() - fill);
    return bytes;
}
}  // namespace

std::string Encode(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '=');
    const auto* from = reinterpret_cast<const uint8_t*>(bytes.data());
    const char* letters = alphabet.data();
    char* to = text.data();
    for (size_t left = bytes.size(); left >= 3; left -= 3, from += 3, to += 4) {
        const int bits = from[0] << 16 | from[1] << 8 | from[2];
        to[0] = letters[bits >> 18];
        to[1] = letters[bits >> 12 & 63];
        to[2] = letters[bits >> 6 & 63];
        to[3] = letters[bits & 63];
    }
    if (const size_t left = bytes.size() % 3) {
        const int bits = from[0] << 16 | (left == 2 ? from[1] << 8 : 0);
        // One byte left over gives two letters and two bytes give three; the "=" already there
        // fill the group.
        for (size_t i = 0; i <= left; ++i) to[i] = letters[bits >> (18 - 6 * i) & 63];
    }
    return text;
}

std::string Decode(std::string_view text) {
    std::optional<std::string> bytes = DecodeWithoutBlanks(text);
    if (!bytes) {
        std::string compact(text);
        std::erase_if(compact, [](char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; });
        bytes = DecodeWithoutBlanks(compact);
    }
    if (!bytes) throw GameError("The text is not Base64.");
    return *std::move(bytes);
}

}  // namespace Core::Base64
