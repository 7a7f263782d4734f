/*
 * Computes sizes and scales that make nodes cover the screen. Grow takes its factor from GrowthOf
 * and then gives the cover fewer units, so that its edges still meet those of the screen.
 */
#include "ui/helpers/ScreenFit.h"

#include "core/Global.h"
#include "engine/base/Numbers.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Layout.h"

Vec2 ScreenFit::SizeFor(const Node& node, float pad) {
    const Ref<DrawPanel> panel = node.GetAbove<DrawPanel>();
    if (!panel) return Screen::Units() + Vec2{pad, pad};
    const std::array<Vec3, 4> corners = panel->WorldCorners();
    const Vec3 low = node.ToLocal(corners[0]), high = node.ToLocal(corners[2]);
    const auto across = [pad](float from, float to) {
        // Both edges are measured from the node's origin and rounded apart: -640.3 and 640.4 with
        // a pad of 5 give 1285.
        return static_cast<float>(RoundToInt(std::abs(from)) + RoundToInt(std::abs(to))) + pad;
    };
    return {across(low.x, high.x), across(low.y, high.y)};
}

float ScreenFit::GrowthOf(float width) {
    constexpr float MARGIN = 24, MOST = 2;
    const Vec2 screen = Screen::Units();
    // On a screen 1280 wide and 1.25 times the design height, a window of 800 gets min(1.25, 1280
    // / 848), so 1.25.
    return Clamp(std::min(screen.y / Screen::DESIGN_SIZE.y, screen.x / (width + 2 * MARGIN)), 1, MOST);
}

void ScreenFit::Grow(Node& cover, float width) {
    const float growth = GrowthOf(width);
    // Nothing changes if the node was not enlarged before either; otherwise the old size must be
    // undone.
    if (growth == 1 && cover.LocalScale().x == 1) return;
    cover.SetLocalScale(Vec3::All(growth));
    cover.placement.size.reset();
    if (growth > 1) cover.placement.size = (Screen::Units() + Vec2(2, 2) * Layout::SPARE) / growth;
    Layout::Refresh(cover);
}

void ScreenFit::LimitHeight(Node& page) {
    constexpr float HIGHEST = 1120;
    const float height = std::min(Screen::Units().y, HIGHEST);
    if (height != page.size.y) Layout::SetHeight(page, height);
}

void ScreenFit::MakeOpaqueBesideNotch(const Ref<Node>& frames) {
    if (!Global::IsIPhoneX) return;
    for (const Ref<Sprite>& sprite : frames->GetAllBelow<Sprite>(Node::SHOWN_ONLY)) sprite->GetNode()->alpha = 1;
}
