/*
 * Lays signs side by side in rows, writes them as SVG shapes and turns the whole into one picture.
 * Make measures each sign, records its cell and hands the glyphs to GlyphSvg. Find serves the
 * callers and also keeps Make from placing a repeated sign twice.
 */
#include "engine/draw/BitmapFont.h"

#include "engine/base/Error.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/content/Look.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/text/TextLayout.h"

namespace {

constexpr int SIGNS_ACROSS = 12;

// One glyph with its pen at x y: the fallen outline, the outline, then the letter.
std::string GlyphSvg(const std::string& path, int x, int y, Color edge, float outline, float drop) {
    constexpr std::string_view OUTLINE =
        R"~(<path transform="translate({0} {1})" d="{2}" stroke="#{3}" stroke-width="{4}" stroke-linejoin="round"/>)~";
    std::string svg;
    // SVG paints in the order of writing, so the fallen outline comes to lie undermost. A stroke
    // straddles its path and the letter covers the inner half, hence twice the width.
    for (const float fall : {drop, 0.0f}) {
        if (outline > 0) svg += Text::Format(OUTLINE, x, y + fall, path, edge.ToHex().substr(0, 6), 2 * outline);
    }
    return svg + Text::Format(R"~(<path transform="translate({0} {1})" d="{2}" fill="#FFFFFF"/>)~", x, y, path);
}

}  // namespace

BitmapFont BitmapFont::Make(std::string_view styleName, int px, std::string_view signs) {
    const TextStyle* style = Look::FindStyle(styleName);
    Font* own = style ? Fonts::Find(style->font) : nullptr;
    if (!own) throw GameError(Text::Format("no font for the text style \"{0}\"", styleName));
    const float zoom = static_cast<float>(px) / static_cast<float>(style->px);
    const float outline = style->outline * zoom, drop = style->drop * zoom;
    // Room on all sides for outline and drop: at 32 px with an outline of 2 and a drop of 1 it is
    // 2 + 1 + 2, plus 1, so 6.
    const int margin = RoundToInt(outline + drop + px / 16.0f) + 1;

    BitmapFont made;
    made.lineHeight = RoundToInt(px * TextLayout::LINE_HEIGHT);
    // Centres the capitals in the line: a line of 40 with capitals of 24 has its base at 32, which
    // leaves 8 above and 8 below.
    made.base = (made.lineHeight + own->At(px).CapHeight()) / 2;
    const int pageWidth = SIGNS_ACROSS * (px + 2 * margin), rowHeight = made.lineHeight + 2 * margin;

    std::string shapes;
    std::vector<PlacedGlyph> placed;
    int x = 0, y = 0;
    for (const char32_t sign : Text::ToCodePoints(signs)) {
        if (made.Find(sign)) continue;
        SizedFont& font = Fonts::For(sign, *own).At(px);
        placed.clear();
        const int advance = font.Shape({&sign, 1}, &placed), width = advance + 2 * margin;
        if (x + width > pageWidth) {
            x = 0;
            y += rowHeight;
        }
        // The pen stands a margin inside the cell, so the offsets lead back by that margin.
        made.glyphs.push_back({sign, x, y, width, rowHeight, -margin, -margin, advance});
        for (const PlacedGlyph& glyph : placed) {
            shapes += GlyphSvg(font.Path(glyph.glyph), x + margin + glyph.x, y + margin + made.base - glyph.y,
                               style->edge, outline, drop);
        }
        x += width;
    }

    made.page = &Pictures::FromSvg(Text::Format("signs of {0} {1} {2}", styleName, px, signs),
                                   Text::Format(R"(<svg width="{0}" height="{1}" viewBox="0 0 {0} {1}">{2}</svg>)",
                                                pageWidth, y + rowHeight, shapes));
    return made;
}

const BitmapFont::Glyph* BitmapFont::Find(char32_t sign) const {
    const auto found = std::ranges::find(glyphs, sign, &Glyph::sign);
    return found != glyphs.end() ? &*found : nullptr;
}
