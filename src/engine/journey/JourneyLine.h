#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Thrown by whatever plays a line that does not hold; its text says what was there instead.
struct JourneyFailure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// One line of a journey, cut into words at blanks. Double quotes keep blanks inside a word (\" \\ and \n are understood
// there), and a # at the start of a word begins a comment. Asking for a word that is not there fails the journey.
class JourneyLine {
public:
    explicit JourneyLine(std::string_view text);

    size_t Count() const { return words.size(); }
    bool Is(size_t index, std::string_view word) const { return index < words.size() && words[index] == word; }
    const std::string& Word(size_t index) const;
    double Number(size_t index) const;
    double Number(size_t index, double absent) const { return index < words.size() ? Number(index) : absent; }

    // The same line without its first `first` and its last `last` words.
    JourneyLine Without(size_t first, size_t last = 0) const;
    // All words, joined by blanks.
    std::string Joined() const;

    std::vector<std::string> words;
};

// Whether a text is as a pattern says, in which * stands for anything.
bool MatchesPattern(std::string_view text, std::string_view pattern);
