/*
 * Turns the string of a text into coloured quads. ReadText strips the markup into `displayed` and
 * keeps a shade or nothing for each sign in `marked`; LayOut and PushLine add quads in font
 * pixels; Place moves them to the pivot and scales them; ApplyColor comes last. The steps depend
 * on that order, and `signOfQuad` leads from a quad back to its sign, so `displayed` and `marked`
 * must keep the same length.
 */
#include "battle/show/text/SpriteTextGeom.h"

#include "battle/show/text/SpriteText.h"
#include "battle/show/text/SpriteTextParser.h"
#include "engine/base/Text.h"

std::string SpriteTextGeom::DisplayedText() const {
    return Text::FromCodePoints(displayed);
}

void SpriteTextGeom::Recalc(SpriteText& text) {
    // A change of colour alone keeps the quads. Place must not run again on them, since it shifts
    // and scales the vertices in place.
    if (flags & (UpdateGeom | UpdateBuffer)) {
        ReadText(text);
        LayOut(text);
        Place(text);
    }
    ApplyColor(text);
    flags = UpdateNone;
}

void SpriteTextGeom::ReadText(const SpriteText& text) {
    displayed.clear();
    marked.clear();
    if (!text.InlineColor() && std::ranges::all_of(text.GetText(), [](unsigned char byte) { return byte < 0x80; })) {
        for (const char sign : text.GetText()) displayed += sign;  // the usual case, without allocating
        return marked.resize(displayed.size());
    }
    const std::u32string written = Text::ToCodePoints(text.GetText());
    for (std::u32string_view rest = written; !rest.empty();) {
        // A bracket that opens no valid markup gives 0 and is shown like any other sign.
        const size_t markup = text.InlineColor() && rest.front() == U'[' ? ReadMarkup(rest) : 0;
        if (markup == 0) {
            displayed += rest.front();
            marked.emplace_back();
        }
        rest.remove_prefix(std::max<size_t>(markup, 1));
    }
}

// Takes in "[top:text]" or "[top bottom:text]" and answers its length; 0 when it is no such thing.
size_t SpriteTextGeom::ReadMarkup(std::u32string_view rest) {
    // For "[FF0000:Hi]" `colon` is 7 and `close` 10: the colour is the 6 signs from 1, the text
    // the 2 signs from 8, and the answer is 11. A missing colon is npos, which is greater than any
    // `close`, so one test covers it too.
    const size_t close = rest.find(U']'), colon = rest.find(U':');
    if (close == rest.npos || colon > close) return 0;

    std::vector<Color> colours;
    for (const std::string& piece : Text::Split(Text::FromCodePoints(rest.substr(1, colon - 1)), ' ')) {
        if (piece.empty()) continue;
        const std::optional<Color> colour = piece.front() != '#' ? Color::FromHex(piece) : std::nullopt;
        if (!colour) return 0;
        colours.push_back(*colour);
    }
    if (colours.empty() || colours.size() > 2) return 0;

    displayed += rest.substr(colon + 1, close - colon - 1);
    // Only the signs just added get the shade. With a single colour, front and back are the same,
    // so top equals bottom.
    marked.resize(displayed.size(), Shade{colours.front(), colours.back()});
    return close + 1;
}

void SpriteTextGeom::LayOut(SpriteText& text) {
    const SpriteFont& font = *text.Font();
    text.Clear();
    text.parts.resize(font.Textures().size());
    for (size_t page = 0; page < text.parts.size(); ++page) text.parts[page].picture = font.Textures()[page];
    signOfQuad.clear();
    lines.clear();
    slots = 0;
    size = {};

    const float limit = text.LineWidth() * font.PixelToUnits();
    const auto isFull = [&] { return slots >= text.Capacity(); };
    // `<=` lets an empty last paragraph count: "a\n" is two lines high, and an empty text one.
    for (size_t start = 0, end = 0; start <= displayed.size(); start = end + 1) {
        end = std::min(displayed.find(U'\n', start), displayed.size());
        const auto paragraph = std::u32string_view(displayed).substr(start, end - start);
        if (paragraph.empty()) {
            size.y += font.LineAdvance();
        } else if (text.LineWrap()) {
            for (const std::u32string_view line : SpriteTextParser::ParseText(font, limit, paragraph)) {
                PushLine(text, line);
                if (isFull()) break;
            }
        } else {
            PushLine(text, paragraph);
            if (isFull()) break;
        }
    }
    // A wrapped block is as wide as its limit, however short its lines, so pivot and alignment
    // refer to the full line width.
    if (text.LineWrap()) size.x = limit;
}

// `line` is a part of `displayed`. The first line's top is at 0, and y is up.
void SpriteTextGeom::PushLine(SpriteText& text, std::u32string_view line) {
    const SpriteFont& font = *text.Font();
    // In a line of nothing but spaces the search gives npos, and npos + 1 is 0: nothing is drawn.
    const size_t firstVertex = text.vertices.size(), drawn = line.find_last_not_of(U' ') + 1;
    float x = 0;
    for (size_t i = 0; i < drawn && slots < text.Capacity(); ++i) {
        const FontChar* glyph = font[line[i]];
        // A sign that the font lacks takes neither room nor capacity.
        if (!glyph) continue;
        // The lower left corner: with 20 pixels of lines above, an offset of 3 and a height of 10,
        // the quad reaches from -33 up to -23.
        const Vec2 corner(x + glyph->XOffset, -size.y - glyph->YOffset - glyph->Height);
        const Rect uv{{glyph->Uv.min.x, 1 - glyph->Uv.max.y}, {glyph->Uv.max.x, 1 - glyph->Uv.min.y}};
        text.AddQuad(glyph->Page, {corner, corner + Vec2(glyph->Width, glyph->Height)}, uv);
        // The distance between the pointers is the place of the line in `displayed`, so `line`
        // must be a view into that string and not a copy.
        signOfQuad.push_back(line.data() - displayed.data() + i);
        x += font.Advance(line[i]) + (i + 1 < line.size() ? font.Kerning(line[i], line[i + 1]) : 0);
        ++slots;
    }
    if (drawn < line.size()) ++slots;  // one for all trailing spaces
    lines.push_back({firstVertex, text.vertices.size(), x});
    size = {std::max(size.x, x), size.y + font.LineAdvance()};
}

void SpriteTextGeom::Place(SpriteText& text) const {
    // The anchors run row by row: the remainder is the column, the quotient the row. UpperLeft (0)
    // shifts nothing, MiddleCenter (4) by half the block, LowerRight (8) by all of it.
    const int anchor = static_cast<int>(text.Pivot());
    const Vec2 toPivot(-size.x * (anchor % 3) / 2, size.y * (anchor / 3) / 2);
    const float unit = text.Scale() / text.Font()->PixelToUnits();
    for (const Line& line : lines) {
        // Left, Center and Right take 0, 1 and 2 halves of the free room: of 30 pixels 0, 15 or
        // 30.
        const Vec2 shift = toPivot + Vec2((size.x - line.width) * static_cast<int>(text.Alignment()) / 2, 0);
        for (size_t i = line.firstVertex; i < line.endVertex; ++i)
            text.vertices[i].at = (text.vertices[i].at + shift) * unit;
    }
}

void SpriteTextGeom::ApplyColor(SpriteText& text) const {
    const Shade plain{text.Color1(), text.Gradient() ? text.Color2() : text.Color1()};
    const Color veil = Color().WithAlpha(1 - text.Transparency());
    for (size_t quad = 0; quad < signOfQuad.size(); ++quad) {
        // Markup wins over the colours of the text, but the transparency applies to both.
        const Shade shade = marked[signOfQuad[quad]].value_or(plain);
        MeshVertex* corners = &text.vertices[4 * quad];
        corners[0].colour = corners[3].colour = shade.bottom * veil;
        corners[1].colour = corners[2].colour = shade.top * veil;
    }
}
