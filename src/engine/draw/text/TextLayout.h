#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/draw/text/Font.h"

// A text broken into lines and fitted into its room: first drawn smaller, down to three quarters, then cut with "…".
// It keeps its memory from one text to the next.
class TextLayout {
public:
    static constexpr float LINE_HEIGHT = 1.25f;  // times the size

    struct Rules {
        Font* font = nullptr;
        int px = 0;
        Vec2 room;          // 0: no limit on that axis
        float wrap = 0;     // lines break at this width; 0: at the room's
        int mostLines = 1;  // 0: any number
        bool shrinks = true;

        bool operator==(const Rules&) const = default;
    };
    struct Line {
        int from = 0, to = 0;  // letters
        bool cut = false;      // ends with "…"
        int width = 0;
        int firstGlyph = 0, glyphCount = 0;
    };

    // Takes a text in. Unless `plain`, colour tags are read and "\n" written with two signs breaks the line.
    void Read(std::string_view text, bool plain);
    void Fit(const Rules& rules);

    // Shapes the fitted lines anew for another size in pixels, for drawing on a finer or coarser screen.
    void ShapeAt(int pixels);

    int Px() const { return px; }
    Vec2 Size() const { return size; }
    const std::vector<Line>& Lines() const { return lines; }
    const std::vector<PlacedGlyph>& Glyphs() const { return glyphs; }

    int LetterCount() const { return static_cast<int>(letters.size()); }
    std::u32string_view Letters(const Line& line) const;

    // The colour that a tag gave to a letter.
    std::optional<Color> TagColour(int letter) const;

    // Where a caret before that letter stands; none when that place was cut off.
    struct Place {
        int line, x;
    };
    std::optional<Place> PlaceBefore(int letter);

private:
    struct Tint {
        int from;
        std::optional<Color> colour;
    };

    size_t ReadTag(std::string_view rest);
    void Break(float room);
    void BreakParagraph(int from, int to, float room);
    int NextCluster(int from, int limit) const;
    int WordEnd(int from, int limit) const;
    int WithoutBlanks(int from, int to) const;
    void CutToRoom();
    int Shape(int from, int to, bool cut, int pixels, std::vector<PlacedGlyph>* placed = nullptr);
    void Measure();

    std::u32string letters;
    std::vector<Tint> tints;
    std::vector<Color> openTags;
    std::u32string cutLine;

    Rules rules;
    int px = 0;
    Vec2 size;
    std::vector<Line> lines;
    bool partsWord = false;  // one was too wide for a line
    std::vector<PlacedGlyph> glyphs;
    int shapedAt = 0;
};
