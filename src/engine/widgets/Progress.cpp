/*
 * Holds a value clamped to 0 to 1 and hands it as fill to the front sprite and the sprites on its
 * direct children.
 */
#include "engine/widgets/Progress.h"

#include "engine/base/Numbers.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Binding.h"

DESCRIBE(Progress) {
    FIELD(value, front);
}

void Progress::OnCreate() {
    value = Clamp01(value);
    if (const Ref<Node> node = Binding::FindPart(OwnNode(), front)) foreground = node->Get<Sprite>();
    Redraw();
}

void Progress::OnDestroy() {
    onChange.Clear();
    foreground = nullptr;
}

void Progress::SetValue(float to) {
    // Compares after clamping, so 1.5 on a full bar raises nothing.
    if (std::isnan(to) || Clamp01(to) == value) return;
    value = Clamp01(to);
    Redraw();
    // Comes last, so handlers find the new value already drawn.
    onChange();
}

void Progress::SetForeground(const Ref<Sprite>& sprite) {
    foreground = sprite;
    Redraw();
}

void Progress::Redraw() {
    if (!foreground) return;
    foreground->SetFill(value);
    for (const Ref<Node>& child : foreground->OwnNode().Children())
        if (const Ref<Sprite> sheen = child->Get<Sprite>()) sheen->SetFill(value);
}
