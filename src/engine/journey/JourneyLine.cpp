/*
 * Cuts a script line into words, reads them back as text or numbers, and matches texts against
 * patterns with *. The constructor skips blanks and calls TakeWord on what is left until the text
 * is used up or a comment begins. Word and Number throw JourneyFailure for what is missing or
 * malformed, so callers can ask for a word without looking at Count first.
 */
#include "engine/journey/JourneyLine.h"

#include <charconv>

namespace {

constexpr std::string_view BLANKS = " \t\r";

// Takes the word at the start of `text` off it.
std::string TakeWord(std::string_view& text) {
    std::string word;
    bool quoted = false;
    size_t at = 0;
    // Quotes may open and close in the middle of a word: `a"b c"d` becomes `ab cd`, and `""` gives
    // an empty word.
    for (; at < text.size() && (quoted || BLANKS.find(text[at]) == BLANKS.npos); ++at) {
        if (text[at] == '"') {
            quoted = !quoted;
        } else if (quoted && text[at] == '\\' && at + 1 < text.size()) {
            ++at;
            word += text[at] == 'n' ? '\n' : text[at];
        } else {
            word += text[at];
        }
    }
    if (quoted) throw JourneyFailure("a quote is not closed");
    text.remove_prefix(at);
    return word;
}

}  // namespace

JourneyLine::JourneyLine(std::string_view text) {
    while (true) {
        size_t start = text.find_first_not_of(BLANKS);
        if (start == text.npos || text[start] == '#') return;
        text.remove_prefix(start);
        words.push_back(TakeWord(text));
    }
}

const std::string& JourneyLine::Word(size_t index) const {
    if (index >= words.size()) throw JourneyFailure("the line ends too early");
    return words[index];
}

double JourneyLine::Number(size_t index) const {
    const std::string& word = Word(index);
    double number = 0;
    auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // The number must fill the whole word, so "3s" fails. from_chars also reads "inf" and "nan",
    // which the last test turns down.
    if (error != std::errc() || end != word.data() + word.size() || !std::isfinite(number)) {
        throw JourneyFailure("\"" + word + "\" is not a number");
    }
    return number;
}

JourneyLine JourneyLine::Without(size_t first, size_t last) const {
    JourneyLine rest("");
    if (first + last < words.size()) rest.words.assign(words.begin() + first, words.end() - last);
    return rest;
}

std::string JourneyLine::Joined() const {
    std::string text;
    for (const std::string& word : words) text += (text.empty() ? "" : " ") + word;
    return text;
}

bool MatchesPattern(std::string_view text, std::string_view pattern) {
    size_t star = pattern.find('*');
    if (star == pattern.npos) return text == pattern;
    if (!text.starts_with(pattern.substr(0, star))) return false;
    // The star is tried on no character first, then on one more each time. Going up to text.size()
    // lets it stand for nothing at the end: "ab" fits "ab*".
    for (size_t from = star; from <= text.size(); ++from) {
        if (MatchesPattern(text.substr(from), pattern.substr(star + 1))) return true;
    }
    return false;
}
