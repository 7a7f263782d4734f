/*
 * Lays out text for a node and draws it glyph by glyph. Setters only mark the layout as outdated,
 * and Fitted redoes it when somebody next needs it, so several changes in a row cost one layout.
 * Fitting works in the node's units; Draw then shapes the same layout again at the pixel size in
 * use and hands it to a Pen, which writes the outline and the filling.
 */
#include "engine/draw/Label.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/content/Look.h"
#include "engine/content/Texts.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Fonts.h"
#include "engine/scene/Node.h"

namespace {

constexpr Color STYLES_COLOUR{-1, -1, -1};                    // the tint until the template or the style gives one
constexpr float BOLD = 1 / 40.0f, SLIGHTLY_BOLD = 1 / 80.0f;  // of the size, on each side of a stroke
constexpr int LARGEST_GLYPHS = 400;                           // in pixels; larger text is stretched
constexpr float ITALIC_SLANT = 0.2f;

// Writes the shaped lines of a label, in pixels from the upper left corner of the text.
struct Pen {
    void Write(bool outline) const {
        const int cap = font.CapHeight();
        for (size_t row = 0; row < layout.Lines().size(); ++row) {
            const TextLayout::Line& line = layout.Lines()[row];
            const float excess = std::max(static_cast<float>(line.width) - width, 0.0f);
            // A line wider than the text starts at 0 whatever the alignment, and its letters are
            // drawn together instead. With a width of 100 and a line of 104, the letter at 52
            // moves 2 to the left.
            const float left = std::round((width - static_cast<float>(line.width) + excess) * align);
            // Puts the capitals in the middle of the row; y points up, hence the minus. A lead of
            // 24 and capitals of 14 give 12 + 7, so the first base is -19. The small amount taken
            // off makes exact halves round to the upper pixel.
            const float base = -std::round((static_cast<float>(row) + 0.5f) * lead + cap / 2.0f - 0.01f);
            // Whole pixels make some words wider than they were measured. Their letters move together, so that no word
            // runs into its neighbour; a mark moves with its letter.
            int letter = -1;
            float shift = 0;
            for (const PlacedGlyph& glyph : std::span(layout.Glyphs()).subspan(line.firstGlyph, line.glyphCount)) {
                if (std::exchange(letter, glyph.letter) != glyph.letter)
                    shift = std::round(static_cast<float>(glyph.x) * excess / static_cast<float>(line.width));
                // Letters not yet visible are left out only here, so showing more of them doesn't
                // change the layout.
                if (glyph.letter < visibleLetters)
                    WriteGlyph(glyph, {left - shift, base}, static_cast<float>(cap), outline);
            }
        }
    }

    void WriteGlyph(const PlacedGlyph& glyph, Vec2 lineStart, float cap, bool outline) const {
        Ink used = outline ? ink : Ink{ink.weight};
        if (Fonts::IsThin(glyph.font->Face())) used.weight = std::max(used.weight, thinWeight);
        const GlyphPicture& picture = glyph.font->Draw(glyph.glyph, used);
        const Vec2 corner(glyph.x + picture.left, glyph.y + picture.top - picture.height);
        const Rect box{lineStart + corner, lineStart + corner + Vec2(picture.width, picture.height)};

        const std::optional<Color> tagged = layout.TagColour(glyph.letter);
        const auto at = [&](float y) {
            // An outline keeps its own colour and takes only the transparency from a tag.
            if (outline) return edge.WithAlpha(edge.a * (tagged ? tagged->a : 1));
            if (tagged) return *tagged;
            // The gradient runs from the base line to the height of the capitals. What hangs below
            // has the bottom colour: with capitals of 20, a point 5 above the line is a quarter of
            // the way up.
            return ends.bottom + (ends.top - ends.bottom) * std::clamp((y - lineStart.y) / cap, 0.0f, 1.0f);
        };
        canvas.Quad(picture.spot, box, at(box.max.y), at(box.min.y));
    }

    Canvas& canvas;
    const TextLayout& layout;
    SizedFont& font;
    float width, lead, align;
    Ink ink;
    int thinWeight;
    Color edge;
    Widget::Gradient ends;
    int visibleLetters;
};

Font& FontOf(const std::string& path, const TextStyle& style) {
    Font* font = path.empty() ? nullptr : Fonts::Find(path);
    // A label's own font that is missing falls back to the style's; without that one there is
    // nothing to write with.
    if (!font) font = Fonts::Find(style.font);
    if (!font) throw GameError("the font \"" + style.font + "\" is not installed");
    return *font;
}

}  // namespace

DESCRIBE(Label) {
    FIELD_AS(key, "text");
    FIELD_AS(text, "shown");
    FIELD(style, align, px, lines, wrap, over, plain, font, fontStyle, isNotChange);
}

void ParseValue(std::string_view text, Label::Style& style) {
    const TextStyle* found = Look::FindStyle(text);
    if (!found) throw GameError("no text style \"" + std::string(text) + "\"");
    style.found = found;
}

void Label::TakeTextsAnew() {
    // The roots are copied first, so the loop doesn't depend on the tree's own list while labels
    // change. Labels given their text directly have no key and keep it.
    for (const Ref<Node>& root : std::vector(Node::Roots().begin(), Node::Roots().end())) {
        for (const Ref<Label>& label : root->GetAllBelow<Label>()) {
            if (!label->key.empty()) label->SetKey(std::string(label->key));
        }
    }
}

Label::Label() {
    tint = STYLES_COLOUR;
}

void Label::OnCreate() {
    // The marker colour is still there only if nothing else has set a tint, so a template's colour
    // wins over the style's.
    if (tint == STYLES_COLOUR) tint = UsedStyle().colour;
    Node& node = OwnNode();
    if (!node.placement.pivot && std::exchange(node.pivot, align.at) != align.at) Remeasure();
}

const std::string& Label::GetText() const {
    // A label that came with a key alone looks its text up at the first request.
    if (text.empty() && !key.empty()) text = Texts::OfKey(key);
    return text;
}

void Label::SetText(std::string_view value) {
    // Without its key the label is passed over by TakeTextsAnew, which would otherwise replace
    // this text.
    key.clear();
    Show(value);
}

void Label::SetKey(std::string_view value) {
    key = value;
    Show(Texts::OfKey(key));
}

void Label::SetPlain(bool on) {
    if (std::exchange(plain, on) != on) Refit();
}

void Label::SetStyle(std::string_view name) {
    ParseValue(name, style);
    // The style brings its own colour and size, so a tint or font size set before this call is
    // lost.
    tint = style.found->colour;
    px.reset();
    Refit();
}

void Label::SetFont(std::string_view path) {
    font = path;
    Refit();
}

int Label::FontSize() const {
    return px ? *px : UsedStyle().px;
}

void Label::SetFontSize(int value) {
    if (std::exchange(px, value) != value) Refit();
}

void Label::SetMaxLines(int count) {
    lines = std::max(count, 0);
    Refit();
}

void Label::SetWrapWidth(float width) {
    wrap = width;
    Refit();
}

void Label::SetOverflow(Overflow value) {
    over = value;
    Refit();
}

std::string Label::PrintedText() const {
    std::vector<std::string> printed;
    for (const TextLayout::Line& line : Fitted().Lines())
        printed.push_back(Text::FromCodePoints(layout.Letters(line)) + (line.cut ? "…" : ""));
    return Text::Join(printed, "\n");
}

std::optional<Rect> Label::CaretBox(int letter) const {
    TextLayout& set = Fitted();
    // Shaped at the layout's own size, one pixel is one unit, so the widths below can be used in
    // the node's space directly.
    set.ShapeAt(set.Px());
    const std::optional<TextLayout::Place> place = set.PlaceBefore(letter);
    if (!place) return std::nullopt;

    const auto size = static_cast<float>(set.Px());
    const float start = (set.Size().x - static_cast<float>(set.Lines()[place->line].width)) * align.at.x;
    Vec2 centre = TextCorner() + Vec2(start + place->x + 1, -(place->line + 0.5f) * size * TextLayout::LINE_HEIGHT);
    if (room.x > 0) centre.x = std::min(centre.x, OwnNode().Box().max.x);  // blanks at a line's end take no room
    return Rect::Around(centre, {2, size});
}

std::optional<Vec2> Label::NaturalSize(Vec2 settled) const {
    // Line breaks and shrinking depend on the room, so a layout made for another one no longer
    // holds.
    if (std::exchange(room, settled) != settled) fitted = false;

    // With both sides settled the text has no say, and need not be set before it is drawn.
    return settled.x > 0 && settled.y > 0 ? settled : Fitted().Size();
}

void Label::Draw(Canvas& canvas) {
    if (GetText().empty()) return;
    TextLayout& set = Fitted();
    const auto size = static_cast<float>(set.Px());
    const Vec2 corner = TextCorner(), margin(size, size);
    // The margin of one font size leaves space for outlines, slant and overhanging letters. Text
    // out of view is not shaped at all.
    if (!canvas.Shows({corner - Vec2(0, set.Size().y) - margin, corner + Vec2(set.Size().x, 0) + margin})) return;

    const int pixels = std::clamp(static_cast<int>(std::ceil(size * canvas.Sharpness() - 0.5f)), 1, LARGEST_GLYPHS);
    // Rounding alone is off by at most half a pixel, so this is true only when the limits took
    // hold. Size 300 at sharpness 2 would need 600 pixels; it gets 400, and the sharpness falls to
    // 1.33 to fill the same space.
    const bool stretched = std::abs(static_cast<float>(pixels) - size * canvas.Sharpness()) > 0.51f;
    const float sharpness = stretched ? static_cast<float>(pixels) / size : canvas.Sharpness();
    const auto inPixels = [&](float units) { return static_cast<int>(std::lround(units * sharpness)); };
    set.ShapeAt(pixels);

    canvas.Untint();
    canvas.Snap(corner);
    // From here on one unit is one pixel of the glyph pictures, with the origin at the text's
    // upper left corner.
    canvas.Transform(Affine::Shift(corner) * Affine::Stretch({1 / sharpness, 1 / sharpness}));
    // The slant turns about half the text's height: the top moves right as far as the bottom moves
    // left, so the text stays centred.
    if (fontStyle == FontStyle::ITALIC || fontStyle == FontStyle::BOLD_ITALIC)
        canvas.Transform({{1, 0}, {ITALIC_SLANT, 1}, {ITALIC_SLANT * set.Size().y * sharpness / 2, 0}});

    const TextStyle& look = UsedStyle();
    const bool bold = fontStyle == FontStyle::BOLD || fontStyle == FontStyle::BOLD_ITALIC;
    // Weights are in 64ths of a pixel. Bold at 40 pixels is 64, one whole pixel, and smaller text
    // is held at that; the thin font gets 32 at this size.
    const Pen pen{
        .canvas = canvas,
        .layout = set,
        .font = FontOf(font, look).At(pixels),
        .width = std::round(set.Size().x * sharpness),
        .lead = size * TextLayout::LINE_HEIGHT * sharpness,
        .align = align.at.x,
        .ink = {bold ? std::max(64, inPixels(size * BOLD * 64)) : 0, std::max(1, inPixels(look.outline)),
                inPixels(look.drop)},
        .thinWeight = inPixels(size * SLIGHTLY_BOLD * 64),
        .edge = look.edge,
        .ends = Ends(),
        .visibleLetters = visibleLetters.value_or(std::numeric_limits<int>::max()),
    };
    // All outlines come before any filling, or a letter's outline would cover its neighbour.
    if (look.outline > 0) pen.Write(true);
    pen.Write(false);
}

const TextStyle& Label::UsedStyle() const {
    if (style.found) return *style.found;
    Style usual;
    ParseValue("label", usual);
    return *usual.found;
}

void Label::Show(std::string_view value) {
    // The game's own texts are much shorter; one from outside could hold up the frame that lays it out for a minute.
    constexpr size_t LONGEST_TEXT = 4096;
    if (value.size() > LONGEST_TEXT) {
        // Bytes that continue a UTF-8 letter begin with the bits 10. If a letter of three bytes
        // starts at 4095, the cut moves back from 4096 to 4095 and drops it whole.
        size_t end = LONGEST_TEXT;
        while (end > 0 && (value[end] & 0xC0) == 0x80) --end;  // not within a letter
        value = value.substr(0, end);
    }
    // A new key with the same words costs no new layout.
    if (text == value) return;
    text = value;
    Refit();
}

void Label::Refit() {
    fitted = false;
    // With both sides of the room settled, the text can't change the node's size.
    if (!(room.x > 0 && room.y > 0)) Remeasure();
}

TextLayout& Label::Fitted() const {
    if (fitted) return layout;
    layout.Read(GetText(), plain);
    layout.Fit({&FontOf(font, UsedStyle()), FontSize(), room, wrap, MaxLines(), over == Overflow::SHRINK});
    // Set only after both steps worked: if a font is missing and this throws, the next call tries
    // again.
    fitted = true;
    return layout;
}

// The upper left corner of the text in the space of the node.
Vec2 Label::TextCorner() const {
    const Rect box = OwnNode().Box();
    const Vec2 size = TextSize();
    // The space left over is shared out by the alignment: a text 60 wide in a box of 100 at 0.5
    // starts 20 from the left. Its height is added because y points up and the upper corner is
    // wanted.
    return box.min + (box.Size() - size) * align.at + Vec2(0, size.y);
}
