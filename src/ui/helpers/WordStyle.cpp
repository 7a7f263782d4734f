/*
 * Puts a named style on a label, then gives back the font size that was read beforehand.
 */
#include "ui/helpers/WordStyle.h"

#include "engine/content/Look.h"
#include "engine/draw/Label.h"

void Util::ChangeStyle(const Ref<Label>& label, std::string_view style) {
    const TextStyle* next = Look::FindStyle(style);
    if (next && label->tint == next->colour) return;
    const int px = label->FontSize();
    label->SetStyle(style);
    label->SetFontSize(px);
}
