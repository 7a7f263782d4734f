/*
 * Works on UTF-8 text byte by byte, converts it to and from code points, and gives types readable
 * names. Trimmed returns a view into the caller's text, which must outlive it; the splitting
 * functions return copies. Decoding rests on TakeCodePoint, which shortens the view it is given,
 * so ToCodePoints repeats it until nothing is left.
 */
#include "engine/base/Text.h"

#include <cxxabi.h>
#include <hb.h>

namespace {
constexpr std::string_view BLANKS = " \t\r\n\v\f";
constexpr char32_t REPLACEMENT = 0xFFFD;

char LowerLetter(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c;
}
}  // namespace

std::string_view Text::Trimmed(std::string_view text) {
    const size_t first = text.find_first_not_of(BLANKS);
    return first == text.npos ? text.substr(0, 0) : text.substr(first, text.find_last_not_of(BLANKS) - first + 1);
}

std::string Text::Lower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) c = LowerLetter(c);
    return lower;
}

std::string Text::Upper(std::string_view text) {
    std::string upper(text);
    for (char& c : upper)
        if (c >= 'a' && c <= 'z') c = static_cast<char>(c - 'a' + 'A');
    return upper;
}

bool Text::EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, LowerLetter, LowerLetter);
}

// The view moves past each match, so inserted text is not searched again: "aa" with "a" replaced
// by "aa" becomes "aaaa". An empty `from` would match at every step without moving on, so the text
// is then returned unchanged.
std::string Text::Replace(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    for (size_t at; !from.empty() && (at = text.find(from)) != text.npos; text.remove_prefix(at + from.size()))
        result.append(text.substr(0, at)).append(to);
    return result.append(text);
}

// "a,,b" gives "a", "" and "b"; an empty text gives one empty part.
std::vector<std::string> Text::Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (size_t at; (at = text.find(separator)) != text.npos; text.remove_prefix(at + 1))
        parts.emplace_back(text.substr(0, at));
    parts.emplace_back(text);
    return parts;
}

std::vector<std::string> Text::Words(std::string_view text) {
    std::vector<std::string> words;
    while (!(text = Trimmed(text)).empty()) {
        // For the last word find_first_of gives npos, and substr then takes all that is left.
        words.emplace_back(text.substr(0, text.find_first_of(BLANKS)));
        text.remove_prefix(words.back().size());
    }
    return words;
}

std::string Text::Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string joined;
    for (size_t i = 0; i < parts.size(); ++i) joined.append(i ? separator : "").append(parts[i]);
    return joined;
}

// The text must not be empty. At least the lead byte is taken, so a loop over invalid text still
// ends.
char32_t Text::TakeCodePoint(std::string_view& text) {
    const auto lead = static_cast<unsigned char>(text[0]);
    text.remove_prefix(1);
    if (lead < 0x80) return lead;
    // 0x80 to 0xBF continue a character and cannot begin one, 0xC0 and 0xC1 could only begin
    // overlong forms, and leads above 0xF4 lie past U+10FFFF.
    if (lead < 0xC2 || lead > 0xF4) return REPLACEMENT;

    const int following = lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : 3;
    // Keeps the lead's payload: five, four or three bits. For C3 A9 that is 3, and 3 << 6 | 0x29
    // gives U+00E9.
    char32_t point = lead & (0x3F >> following);
    for (int i = 0; i < following; ++i) {
        // The byte that breaks the sequence stays in the text, as it may begin the next character.
        if (text.empty() || (text[0] & 0xC0) != 0x80) return REPLACEMENT;
        point = point << 6 | (text[0] & 0x3F);
        text.remove_prefix(1);
    }
    // The least point that needs each length. E0 80 80 decodes to 0, below 0x800, so this overlong
    // form is refused.
    constexpr char32_t SMALLEST[] = {0, 0x80, 0x800, 0x10000};
    const bool surrogate = point >= 0xD800 && point <= 0xDFFF;
    return point < SMALLEST[following] || point > 0x10FFFF || surrogate ? REPLACEMENT : point;
}

std::u32string Text::ToCodePoints(std::string_view text) {
    std::u32string points;
    while (!text.empty()) points += TakeCodePoint(text);
    return points;
}

bool Text::IsOtherLetter(char32_t point) {
    return hb_unicode_general_category(hb_unicode_funcs_get_default(), point) ==
           HB_UNICODE_GENERAL_CATEGORY_OTHER_LETTER;
}

std::string Text::FromCodePoints(std::u32string_view points) {
    constexpr unsigned LEAD[] = {0, 0xC0, 0xE0, 0xF0};
    std::string text;
    for (const char32_t point : points) {
        const int following = point < 0x80 ? 0 : point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
        // The lead holds the length mark and the top bits, and the loop adds six bits a byte:
        // U+00E9 becomes C3 A9.
        text += static_cast<char>(LEAD[following] | point >> (6 * following));
        for (int i = following - 1; i >= 0; --i) text += static_cast<char>(0x80 | (point >> (6 * i) & 0x3F));
    }
    return text;
}

std::string Text::TypeName(const std::type_info& type) {
    // Returns memory from malloc that the caller must free, or null when the name cannot be read;
    // free accepts null too.
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string name = readable ? readable : type.name();
    std::free(readable);
    return name;
}
