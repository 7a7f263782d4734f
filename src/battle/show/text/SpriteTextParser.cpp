/*
 * Breaks a paragraph greedily: ParseText takes one line after another off the front, and FirstLine
 * measures how long each may be. The lines are views into the caller's text, which must outlive
 * them. Text beyond the last permitted line is dropped.
 */
#include "battle/show/text/SpriteTextParser.h"

#include "battle/show/text/SpriteFont.h"

namespace {

constexpr size_t MOST_LINES = 41;

struct Line {
    size_t length;
    bool splitsWord;
};

// How many signs fit; one at least.
size_t Fitting(const SpriteFont& font, float limit, std::u32string_view word) {
    size_t count = 0;
    for (float width = 0; count < word.size(); ++count)
        if ((width += font.Advance(word[count])) > limit) break;
    // Even a sign wider than the limit is taken, or ParseText would never get on.
    return std::max<size_t>(count, 1);
}

Line FirstLine(const SpriteFont& font, float limit, std::u32string_view text, bool afterSplit) {
    float used = 0;
    size_t length = 0;
    for (int words = 0; length < text.size(); ++words) {
        const size_t space = std::min(text.find(U' ', length), text.size()), next = std::min(space + 1, text.size());
        for (const char32_t sign : text.substr(length, space - length)) used += font.Advance(sign);
        // The space after a word is not yet counted here, so it may hang over the limit.
        if (used > limit) {
            // The rest of a split word does not count as a word of its own, so the word after it
            // is split as well. With a limit of 50 and 10 for each sign, "abcdefg hijk" becomes
            // "abcde", "fg hi", "jk".
            if (words > (afterSplit ? 1 : 0)) break;
            return {Fitting(font, limit, text.substr(0, next)), true};
        }
        used += font.Advance(U' ');
        length = next;
    }
    return {length, false};
}

}  // namespace

std::vector<std::u32string_view> SpriteTextParser::ParseText(const SpriteFont& font, float limit,
                                                             std::u32string_view text) {
    std::vector<std::u32string_view> lines;
    for (Line line{0, false}; !text.empty() && lines.size() < MOST_LINES; text.remove_prefix(line.length)) {
        line = FirstLine(font, limit, text, line.splitsWord);
        lines.push_back(text.substr(0, line.length));
    }
    return lines;
}
