/*
 * Turns a string into letters and colour tints, breaks the letters into lines and fits those into
 * a room. Read takes the text in; Fit then breaks and measures at falling sizes until the limits
 * are met, or cuts what is left over at the smallest. Lines and tints hold indices into the same
 * letters, so a new Read calls for a new Fit before lines, glyphs or caret places are asked for.
 * Widths come from one shaping method, which splits a line by font.
 */
#include "engine/draw/text/TextLayout.h"

#include "engine/base/Text.h"
#include "engine/draw/Fonts.h"

namespace {

constexpr float SMALLEST = 0.75f;  // share of its size down to which a text shrinks
constexpr float LOOSE = 0.3f;      // times the size: how far lines may reach above and below their room

bool IsBlank(char32_t sign) {
    return sign == U' ' || sign == 0x3000;
}

bool IsDigit(char32_t sign) {
    return sign >= U'0' && sign <= U'9';
}

// Thai, Kana and Han: written without blanks, so that a line may break between two signs.
bool StandsAlone(char32_t sign) {
    return (sign >= 0x0E00 && sign <= 0x0E7F) || (sign >= 0x3040 && sign <= 0x30FF) ||
           (sign >= 0x3400 && sign <= 0x9FFF);
}

// Marks, Thai vowels that follow their consonant, closing punctuation and small Kana: no line starts with them.
bool ClingsToPrevious(char32_t sign) {
    return (sign >= 0x0300 && sign <= 0x036F) || (sign >= 0x0E30 && sign <= 0x0E3A) ||
           (sign >= 0x0E45 && sign <= 0x0E4E) ||
           (sign > 0x3000 && std::u32string_view(U"、。，．！？：）」』ーっゃゅょッャュョ\u3099\u309A").find(sign) !=
                                 std::u32string::npos);
}

// Thai vowels that stand before their consonant and opening brackets: no line ends with them.
bool ClingsToNext(char32_t sign) {
    return (sign >= 0x0E40 && sign <= 0x0E44) || sign == U'（' || sign == U'「' || sign == U'『';
}

}  // namespace

void TextLayout::Read(std::string_view text, bool plain) {
    letters.clear();
    tints.clear();
    openTags.clear();
    while (!text.empty()) {
        if (const size_t tag = plain ? 0 : ReadTag(text)) {
            text.remove_prefix(tag);
        } else if (!plain && text.starts_with("\\n")) {
            letters += U'\n';
            text.remove_prefix(2);
        } else if (const char32_t sign = Text::TakeCodePoint(text); sign >= U' ' || sign == U'\n' || sign == U'\t') {
            letters += sign == U'\t' ? U' ' : sign;
        }
    }
}

// The length of the colour tag that a text starts with, or 0.
size_t TextLayout::ReadTag(std::string_view rest) {
    if (rest.front() != '[') return 0;
    // The bracket closes at 7 after six digits, as in "[FF8800]", or at 9 after eight. Anything
    // else but "[-]" returns 0, and its bracket stays in the text as a letter.
    const size_t close = rest.substr(0, 10).find(']');
    if (rest.starts_with("[-]")) {
        if (!openTags.empty()) openTags.pop_back();
    } else {
        const bool isColour = (close == 7 || close == 9) && rest[1] != '#';
        const std::optional<Color> colour = isColour ? Color::FromHex(rest.substr(1, close - 1)) : std::nullopt;
        if (!colour) return 0;
        openTags.push_back(*colour);
    }
    // Tints are added in the order of their letters, which the search in TagColour relies on.
    tints.push_back({LetterCount(), openTags.empty() ? std::nullopt : std::optional(openTags.back())});
    return close + 1;
}

void TextLayout::Fit(const Rules& next) {
    rules = next;
    // A single line gets 0, which BreakParagraph takes as no wrapping, so that a wide text shrinks
    // instead.
    const float wrap = rules.mostLines == 1 ? 0 : rules.wrap > 0 ? rules.wrap : rules.room.x;
    for (px = std::max(rules.px, 1);; --px) {
        Break(wrap);
        Measure();
        // From 20 the sizes go down to 15, from 21 also to 15, the first at or below 15.75.
        const bool isSmallest = !rules.shrinks || px <= rules.px * SMALLEST || px == 1;
        // With a line limit, a parted word is refused as long as a smaller size might hold it
        // whole.
        if ((!rules.room.x || size.x <= rules.room.x + 0.5f) &&
            (!rules.room.y || size.y <= rules.room.y + px * LOOSE) &&
            (!rules.mostLines || (std::ssize(lines) <= rules.mostLines && (!partsWord || isSmallest))))
            return;
        if (isSmallest) break;
    }
    CutToRoom();
    Measure();
}

// Line widths become those of the new size, while Px and Size keep those of the fit.
void TextLayout::ShapeAt(int pixels) {
    if (std::exchange(shapedAt, pixels) == pixels) return;
    glyphs.clear();
    for (Line& line : lines) {
        line.firstGlyph = static_cast<int>(glyphs.size());
        line.width = Shape(line.from, line.to, line.cut, pixels, &glyphs);
        line.glyphCount = static_cast<int>(glyphs.size()) - line.firstGlyph;
    }
}

std::u32string_view TextLayout::Letters(const Line& line) const {
    return std::u32string_view(letters).substr(line.from, line.to - line.from);
}

std::optional<Color> TextLayout::TagColour(int letter) const {
    // With tags at 3 and 7, letter 5 finds the tint at 7 and steps back to the one at 3; of
    // several at one letter the last counts.
    const auto after = std::ranges::upper_bound(tints, letter, {}, &Tint::from);
    return after == tints.begin() ? std::nullopt : std::prev(after)->colour;
}

std::optional<TextLayout::Place> TextLayout::PlaceBefore(int letter) {
    letter = std::clamp(letter, 0, LetterCount());
    const auto hasLeft = [&](int row) {
        // The line break is looked for as well, since a line starts after its leading blanks: when
        // "a", a break, two blanks and "b" follow each other, the second line starts at 4, yet a
        // caret at 2 belongs to it.
        return letter >= lines[row + 1].from || letters.find(U'\n', lines[row].to) < static_cast<size_t>(letter);
    };
    int row = 0;
    while (row + 1 < std::ssize(lines) && hasLeft(row)) ++row;

    const Line& line = lines[row];
    if (line.cut && letter > line.to) return std::nullopt;
    return Place{row, Shape(line.from, std::max(letter, line.from), false, px)};
}

void TextLayout::Break(float room) {
    lines.clear();
    partsWord = false;
    // The end itself counts, so an empty text or one ending in a line break still yields a last,
    // empty line; Measure needs at least one.
    for (int from = 0; from <= LetterCount();) {
        const int to = static_cast<int>(std::min(letters.find(U'\n', from), letters.size()));
        BreakParagraph(from, to, room);
        from = to + 1;
    }
}

void TextLayout::BreakParagraph(int from, int to, float room) {
    // `from` is the start of the line being filled. Both helpers share it, so after a break widths
    // are measured from the new start.
    const auto tooWide = [&](int end) { return Shape(from, end, false, px) > room; };
    const auto breakAt = [&](int letter) {
        lines.push_back({from, WithoutBlanks(from, letter)});
        from = letter;
    };

    while (from < to && IsBlank(letters[from])) ++from;
    for (int word = from, end = from; room > 0 && word < to; word = end) {
        end = WordEnd(word, to);
        // A blank causes no break, even where it sticks out; it is trimmed when the line is
        // closed.
        if (IsBlank(letters[word]) || !tooWide(end)) continue;
        if (word > from) breakAt(word);

        // A word longer than a line is broken where it must.
        while (tooWide(end)) {
            // At least one cluster goes on a line, however narrow the room, or the loop would not
            // end.
            int fitting = NextCluster(from, end);
            while (fitting < end && !tooWide(NextCluster(fitting, end))) fitting = NextCluster(fitting, end);
            if (fitting == end) break;
            breakAt(fitting);
            partsWord = true;
        }
    }
    lines.push_back({from, WithoutBlanks(from, to)});
}

// The next place after a letter where the text may be parted at all.
int TextLayout::NextCluster(int from, int limit) const {
    // Moves on at least one letter. From the first sign of "（あ。" it goes to 3, as the bracket
    // clings to the next sign and the full stop to the previous.
    int next = from + 1;
    while (next < limit && (ClingsToPrevious(letters[next]) || ClingsToNext(letters[next - 1]))) ++next;
    return next;
}

// The next place where a line likes to break.
int TextLayout::WordEnd(int from, int limit) const {
    const char32_t first = letters[from];
    if (IsBlank(first)) return from + 1;
    int end = NextCluster(from, limit);
    const bool isTimes = first == U'x' && end + 1 < limit && IsBlank(letters[end]) && IsDigit(letters[end + 1]);
    if (isTimes) return WordEnd(end + 1, limit);  // "x 148"
    if (StandsAlone(first) || ClingsToNext(first)) return end;
    while (end < limit && !IsBlank(letters[end]) && !StandsAlone(letters[end])) end = NextCluster(end, limit);
    return end;
}

int TextLayout::WithoutBlanks(int from, int to) const {
    while (to > from && IsBlank(letters[to - 1])) --to;
    return to;
}

void TextLayout::CutToRoom() {
    size_t kept = rules.mostLines ? rules.mostLines : lines.size();
    // A room of 50 at size 16 gives 54.8 over lines of 20, so 2 whole lines.
    if (rules.room.y > 0) kept = std::min(kept, static_cast<size_t>((rules.room.y + px * LOOSE) / (px * LINE_HEIGHT)));
    kept = std::max<size_t>(kept, 1);
    if (lines.size() > kept) {
        lines.resize(kept);
        lines.back().cut = true;
    }
    if (!(rules.room.x > 0)) return;

    for (Line& line : lines) {
        if (!line.cut && line.width <= rules.room.x) continue;
        line.cut = true;
        // The first cluster stays even if too wide; the minimum is for an empty line, where
        // NextCluster would step past the end.
        int end = std::min(NextCluster(line.from, line.to), line.to);
        while (end < line.to && Shape(line.from, NextCluster(end, line.to), true, px) <= rules.room.x)
            end = NextCluster(end, line.to);
        line.to = WithoutBlanks(line.from, end);
    }
}

// The width of some letters, in runs of one font each. A blank stays with the run before it.
int TextLayout::Shape(int from, int to, bool cut, int pixels, std::vector<PlacedGlyph>* placed) {
    std::u32string_view text = std::u32string_view(letters).substr(from, to - from);
    if (cut) text = cutLine.assign(text) += U'…';

    int width = 0;
    for (size_t start = 0, end = 0; start < text.size(); start = end) {
        Font& font = Fonts::For(text[start], *rules.font);
        end = start + 1;
        while (end < text.size() && (text[end] == U' ' || &Fonts::For(text[end], *rules.font) == &font)) ++end;
        width += font.At(pixels).Shape(text.substr(start, end - start), placed, width, from + static_cast<int>(start));
    }
    return width;
}

void TextLayout::Measure() {
    // The lines may have changed at the same size, so 0, which no fit uses, makes ShapeAt work
    // anew.
    shapedAt = 0;
    ShapeAt(px);
    const int widest = std::ranges::max(lines, {}, &Line::width).width;
    size = {static_cast<float>(widest), px * LINE_HEIGHT * static_cast<float>(lines.size())};
}
