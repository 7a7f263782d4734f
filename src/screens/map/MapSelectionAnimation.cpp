/*
 * Opens and shuts a window around a map's card by tweening the clip region of a panel, with a
 * sheet that follows as its frame. Play hides the card, raises the panel and runs between the shut
 * and the open size; closing ends in Init, which restores card, clip and depth.
 */
#include "screens/map/MapSelectionAnimation.h"

#include "engine/draw/DrawPanel.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tweens.h"
#include "screens/map/MapItem.h"

DESCRIBE(MapSelectionAnimation) {
    FIELD(mapItem, sheet, sizeTo, duration, topDepth, curve);
}

namespace {
constexpr float EDGE = 14, SMALLEST_SHEET = 70;
}

void MapSelectionAnimation::Capture() {
    // Read once, while the depth is still the original one. Later it may be topDepth, which Init
    // would then restore.
    if (panel) return;
    panel = GetNode()->Get<DrawPanel>();
    initDepth = panel->Depth();
}

void MapSelectionAnimation::SetClipSize(Vec2 size) {
    panel->SetClipRegion(Rect::Around(Centre(), size));
    sheet->GetNode()->SetActive(size.x >= SMALLEST_SHEET);
    sheet->GetNode()->SetLocalPosition(Centre());
    // The sheet stands out by 14 on each side: a window 100 wide has one of 128.
    sheet->SetSize(size + Vec2(EDGE, EDGE) * 2);
}

Vec2 MapSelectionAnimation::Centre() const {
    return GetNode()->ToLocal(mapItem->GetNode()->WorldPosition()).XY();
}

Vec2 MapSelectionAnimation::OpenSize() const {
    // The window grows around the card, so it needs twice the card's offset on top of the screen.
    // With a screen 720 wide and the card at 190, 1100 reaches from -360 to 740 and covers the far
    // edge at -360.
    const Vec2 screen = GetNode()->Box().Size(), centre = Centre();
    return {std::max(sizeTo.x, screen.x + 2 * std::abs(centre.x)),
            std::max(sizeTo.y, screen.y + 2 * std::abs(centre.y))};
}

void MapSelectionAnimation::Init() {
    Capture();
    tween.Kill();
    mapItem->UpdateDisplayContents(true);
    SetClipSize(initValue);
    panel->SetDepth(initDepth);
}

void MapSelectionAnimation::Play(bool forward, Action onEnd) {
    Capture();
    isForward = forward;
    callback = std::move(onEnd);
    panel->SetDepth(topDepth);
    mapItem->UpdateDisplayContents(false);

    const Vec2 open = OpenSize(), from = forward ? initValue : open, to = forward ? open : initValue;
    // Set at once, so that the first picture already has the right size.
    SetClipSize(from);
    tween.Kill();
    tween = Tweens::Value(this, 0.f, 1.f, duration, [this, from, to](float at) { SetClipSize(Between(from, to, at)); })
                .With(curve)
                .OnComplete(On(this, &MapSelectionAnimation::OnCompleteAnimation));
}

void MapSelectionAnimation::OnCompleteAnimation() {
    if (isForward)
        panel->SetClipRegion({});  // all of the screen, whatever size that takes
    else
        Init();
    // Emptied before it runs, so a callback that calls Play again keeps the new one it sets.
    std::exchange(callback, nullptr)();
}
