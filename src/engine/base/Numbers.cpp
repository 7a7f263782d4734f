/*
 * Reads numbers from text: every public function goes through TryParse, and the Parse forms turn
 * its empty result into a GameError.
 */
#include "engine/base/Numbers.h"

#include <charconv>

#include "engine/base/Text.h"

namespace {
template <class Number>
std::optional<Number> TryParse(std::string_view text) {
    text = Text::Trimmed(text);
    // from_chars takes a minus but no plus. "+-5" keeps its plus and so fails, instead of passing
    // as -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    Number number{};
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    // Both tests are needed: "12px" reads 12 without an error but stops early, and a number out of
    // range consumes all its digits.
    return error == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}

template <class Number>
Number Parse(std::string_view text) {
    if (const auto number = TryParse<Number>(text)) return *number;
    throw GameError("not a number: \"" + std::string(text.substr(0, 40)) + "\"");
}
}  // namespace

std::optional<int> TryParseInt(std::string_view text) {
    return TryParse<int>(text);
}

std::optional<int64_t> TryParseInt64(std::string_view text) {
    return TryParse<int64_t>(text);
}

std::optional<double> TryParseDouble(std::string_view text) {
    return TryParse<double>(text);
}

int ParseInt(std::string_view text) {
    return Parse<int>(text);
}

int64_t ParseInt64(std::string_view text) {
    return Parse<int64_t>(text);
}

double ParseDouble(std::string_view text) {
    return Parse<double>(text);
}
