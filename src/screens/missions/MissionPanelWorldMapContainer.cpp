/*
 * Keeps a map that is dragged, or springs to a chosen point, from showing anything beyond its
 * edges. Each frame first fits the map's size and scale to the clip region of the DrawPanel above
 * it, then moves it towards the target or, without one, towards the nearest allowed place. A drag
 * drops the target, so the finger wins over a glide, and drags that begin on a child component are
 * handed up to the map.
 */
#include "screens/missions/MissionPanelWorldMapContainer.h"

#include "engine/base/Time.h"
#include "engine/draw/DrawPanel.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Spring.h"
#include "ui/helpers/TallPlace.h"

DESCRIBE(MissionPanelWorldMapContainer) {
    FIELD(strength);
    METHOD(OnDrag);
}

DESCRIBE(MissionPanelWorldMapDragContainer) {
    METHOD(OnDrag);
}

namespace {

constexpr float CLOSE_ENOUGH = 0.1f;

}  // namespace

void MissionPanelWorldMapContainer::OnCreate() {
    lyingSize = GetNode()->size;
}

// To bring a point to the middle the map moves the opposite way, by the scaled distance: at scale
// 1.25 the point (200, -80) gives the target (-250, 100). The edges are not checked here, because
// OnFrame limits the target anew each frame.
void MissionPanelWorldMapContainer::SetTargetPosition(Vec3 point) {
    const float scale = GetNode()->LocalScale().x;
    target = Vec3{-point.x * scale, -point.y * scale, GetNode()->LocalPosition().z};
}

void MissionPanelWorldMapContainer::OnDrag(Vec2 delta) {
    target.reset();
    GetNode()->SetLocalPosition(Limited(GetNode()->LocalPosition() + Vec3{delta.x, delta.y, 0}));
}

// Without a target it only comes back from beyond an edge, when the window has become larger.
void MissionPanelWorldMapContainer::OnFrame() {
    FillHeight();
    const Vec3 place = GetNode()->LocalPosition(), goal = Limited(target.value_or(place));
    if (std::hypot(place.x - goal.x, place.y - goal.y) >= CLOSE_ENOUGH)
        return GetNode()->SetLocalPosition(Spring::Step(place, goal, strength, Time::UnscaledDelta()));
    // Clearing the target in the same step makes this last snap happen once; afterwards the map
    // rests until a new target or a limit moves it.
    if (std::exchange(target, std::nullopt)) GetNode()->SetLocalPosition(goal);
}

void MissionPanelWorldMapContainer::FillHeight() {
    const Vec2 view = GetNode()->GetAbove<DrawPanel>()->ClipRegion().Size();
    const Vec2 size = TallPlace::IsWindowTall() ? view : lyingSize;
    if (GetNode()->size != size) Layout::SetSize(*GetNode(), size);
    // Never below 1: a view 900 high over a map 720 high gives 1.25, while a lower view leaves the
    // map at its own size.
    const float scale = std::max(1.f, view.y / size.y);
    if (GetNode()->LocalScale().x != scale) GetNode()->SetLocalScale(Vec3::All(scale));
}

Vec3 MissionPanelWorldMapContainer::Limited(Vec3 position) const {
    const Rect view = GetNode()->GetAbove<DrawPanel>()->ClipRegion();
    // What the scaled map has more than the view is shared by both sides: 1600 over 1200 leaves
    // 400, so 200 either way from the middle. A map smaller than the view gets a reach of 0 and
    // stays centred.
    const Vec2 room = GetNode()->size * GetNode()->LocalScale().x - view.Size();
    const auto limit = [](float at, float middle, float more) {
        const float reach = std::max(0.f, more / 2);
        return std::clamp(at, middle - reach, middle + reach);
    };
    position.x = limit(position.x, view.Centre().x, room.x);
    position.y = limit(position.y, view.Centre().y, room.y);
    return position;
}

void MissionPanelWorldMapDragContainer::OnDrag(Vec2 delta) {
    if (const auto map = GetNode()->GetAbove<MissionPanelWorldMapContainer>()) map->OnDrag(delta);
}
