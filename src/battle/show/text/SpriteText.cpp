/*
 * Gathers changes to a text in `geom` and turns them into quads at most once a frame, in
 * OnLateFrame, so several setters in a row cost one rebuild.
 */
#include "battle/show/text/SpriteText.h"

#include "engine/base/Text.h"

DESCRIBE(SpriteText) {
    FIELD(font, text, capacity, pivot, alignment, lineWrap, lineWidth, scale, gradient, inlineColor, color1, color2,
          transparency);
}

namespace {

// The alpha only where it is not full.
std::string Hex(Color colour) {
    const std::string digits = colour.ToHex();
    return digits.ends_with("FF") ? digits.substr(0, 6) : digits;
}

}  // namespace

void SpriteText::SetFont(std::shared_ptr<const SpriteFont> value) {
    if (value == font) return;
    font = std::move(value);
    Commit();
}

void SpriteText::Append(std::string_view more) {
    SetText(text + std::string(more));
}

void SpriteText::Append(std::string_view more, Color colour) {
    // The colour goes into the text itself as markup, so while inline colours are off the brackets
    // are drawn as signs.
    Append(Text::Format("[{0}:{1}]", Hex(colour), more));
}

void SpriteText::Append(std::string_view more, Color top, Color bottom) {
    Append(Text::Format("[{0} {1}:{2}]", Hex(top), Hex(bottom), more));
}

void SpriteText::Commit() {
    // OnLateFrame does nothing without a font, so the old quads must go here.
    if (!font) Clear();
    geom.SetChanged(UpdateBuffer);
}

void SpriteText::OnLateFrame() {
    if (font && geom.NeedUpdate()) geom.Recalc(*this);
}
