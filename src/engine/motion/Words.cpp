/*
 * Splits short texts into parts and reads those strictly as numbers, so that a malformed number
 * throws instead of giving half a value.
 */
#include "engine/motion/Words.h"

#include <charconv>
#include <cmath>

#include "engine/base/Error.h"

// The words are views into text and must not outlive it.
std::vector<std::string_view> Words::Of(std::string_view text, std::string_view separators) {
    std::vector<std::string_view> words;
    for (size_t start = text.find_first_not_of(separators); start != text.npos;) {
        size_t end = text.find_first_of(separators, start);
        words.push_back(text.substr(start, end - start));
        start = text.find_first_not_of(separators, end);
    }
    return words;
}

float Words::Number(std::string_view word) {
    const char* last = word.data() + word.size();
    float value = 0;
    // from_chars takes no leading plus, so that is stepped over. It does accept "inf" and stops
    // quietly after the 3 of "3px", hence the three checks below.
    auto [end, error] = std::from_chars(word.data() + word.starts_with('+'), last, value);
    if (error != std::errc() || end != last || !std::isfinite(value))
        throw GameError("\"" + std::string(word) + "\" is not a number");
    return value;
}

std::vector<float> Words::Numbers(std::string_view text, std::string_view separators) {
    std::vector<float> numbers;
    for (std::string_view word : Of(text, separators)) numbers.push_back(Number(word));
    return numbers;
}
