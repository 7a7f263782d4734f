#include "ui/helpers/ScreenFit.h"

#include "core/Global.h"
#include "engine/base/Numbers.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"

Vec2 ScreenFit::SizeFor(const Node& node, float pad) {
    const Ref<DrawPanel> panel = node.GetAbove<DrawPanel>();
    if (!panel) return Screen::Units() + Vec2{pad, pad};
    const std::array<Vec3, 4> corners = panel->WorldCorners();
    const Vec3 low = node.ToLocal(corners[0]), high = node.ToLocal(corners[2]);
    const auto across = [pad](float from, float to) {
        return static_cast<float>(RoundToInt(std::abs(from)) + RoundToInt(std::abs(to))) + pad;
    };
    return {across(low.x, high.x), across(low.y, high.y)};
}

void ScreenFit::MakeOpaqueBesideNotch(const Ref<Node>& frames) {
    if (!Global::IsIPhoneX) return;
    for (const Ref<Sprite>& sprite : frames->GetAllBelow<Sprite>(Node::SHOWN_ONLY)) sprite->GetNode()->alpha = 1;
}
