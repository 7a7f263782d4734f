#pragma once

#include "engine/draw/atlas/Spot.h"

#include <map>
#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

class Atlas;
struct FontFile;
struct FT_FaceRec_;
struct FT_LibraryRec_;
struct FT_SizeRec_;
struct hb_buffer_t;
struct hb_font_t;
class SizedFont;

// One face of a font file.
class Font {
public:
    // Throws when the file holds no such face.
    Font(FT_LibraryRec_* library, const FontFile& file);
    Font(const Font&) = delete;
    ~Font();

    static constexpr char32_t UNKNOWN = U'□';  // stands for a sign that no font has

    bool Has(char32_t sign) const;
    // Whether anything is to be seen of it, as it comes out of the shaper.
    bool Inks(char32_t sign);
    static bool IsMark(char32_t sign);
    SizedFont& At(int px);

private:
    friend class SizedFont;

    FT_FaceRec_* face = nullptr;
    hb_font_t* shaper = nullptr;
    hb_buffer_t* buffer = nullptr;
    std::map<int, std::unique_ptr<SizedFont>> sizes;
};

// A glyph in its place on a line, in pixels.
struct PlacedGlyph {
    SizedFont* font = nullptr;
    uint32_t glyph = 0;
    int letter = 0;    // the first letter that it stands for
    int x = 0, y = 0;  // of the pen, from the start of the line; y is up
};

// How a glyph is inked, in pixels.
struct Ink {
    int weight = 0;   // so many 64ths of a pixel thicker all around
    int outline = 0;  // not 0: only the outline of that width, without the glyph itself
    int drop = 0;     // how far the outline falls
};

// A glyph on the atlas.
struct GlyphPicture {
    Spot spot;
    int left = 0, top = 0;  // from the pen; y is up
    int width = 0, height = 0;
};

// A font at one size in pixels, hinted: it shapes runs of text and draws their glyphs onto the atlas.
class SizedFont {
public:
    SizedFont(Font& font, int px);
    SizedFont(const SizedFont&) = delete;
    ~SizedFont();

    Font& Face() const { return font; }
    int CapHeight();

    // Width of a run of text. With `glyphs` they are added there, the first at `x`, letters counted from `letter`.
    int Shape(std::span<const char32_t> run, std::vector<PlacedGlyph>* glyphs = nullptr, int x = 0, int letter = 0);
    const GlyphPicture& Draw(uint32_t glyph, Ink ink);
    // The glyph's shape as the data of an SVG path, the pen at 0 0.
    std::string Path(uint32_t glyph);

private:
    struct Metrics {
        int advance = 0;  // in 64ths
        int left = 0, right = 0, top = 0;
    };

    const Metrics& Measure(uint32_t glyph);
    bool Load(uint32_t glyph);
    GlyphPicture Rasterise(uint32_t glyph, Ink ink);

    Font& font;
    FT_SizeRec_* size = nullptr;
    hb_font_t* shaper = nullptr;
    std::unordered_map<uint32_t, Metrics> metrics;
    std::unordered_map<uint64_t, GlyphPicture> pictures;
    Atlas& atlas;
    int generation = 0;  // of the atlas that `pictures` stand on
};
