/*
 * Scrolls the cave's scenery by shifting the texture offsets of its layers and by sliding a strip
 * and its copy to the left. Init must run before Loop, because it makes the copy and fixes the
 * speed of the layers.
 */
#include "battle/show/BackgroundInfo.h"

#include "battle/managers/Battle.h"
#include "engine/content/Template.h"
#include "engine/draw/Renderer.h"

DESCRIBE_RECORD(BackgroundInfo::BackGroundLayer) {
    FIELD(isChangeColorTint, isDefaultSpeed, frontSpeed, speed, go);
}

DESCRIBE(BackgroundInfo) {
    FIELD(SHINK_SPEED, layers, aniSize, ani);
}

namespace {

void PlaceBehind(Node& strip, const Node& leader, float distance) {
    strip.SetWorldPosition(leader.WorldPosition() + Vec3(distance, 0));
}

}  // namespace

void BackgroundInfo::BackGroundLayer::Loop(float moveSpd, float deltaTime) {
    // At speed 2, frontSpeed 1, moveSpd 3 and 0.1 s the offset changes by (2 + 3) * 0.1 / -10 =
    // -0.05. Without isDefaultSpeed it changes by -0.06, and stands still while moveSpd is 0.
    xOffset += (isDefaultSpeed ? speed + frontSpeed * moveSpd : speed * moveSpd) * deltaTime / -10;
    go->Get<Renderer>()->textureOffset = {xOffset, 0};
}

void BackgroundInfo::BackGroundLayer::ChangeColorTintFade(float fadeAmt) const {
    // Opacity rises from 0.25 at 0 to full at 0.6 and stays there.
    if (isChangeColorTint) go->Get<Renderer>()->tint.a = std::min(fadeAmt * 1.25f + 0.25f, 1.0f);
}

void BackgroundInfo::Init() {
    SetColorTintFade(0);
    currentShinkSpeed = Global::Manager::Battle().Now()->TimeScale() * SHINK_SPEED;
    // Background calls Init each time it shows the place, and one copy is enough.
    if (aniCopy) return;
    aniCopy = Instantiate(ani, GetNode());
    PlaceBehind(*aniCopy, *ani, aniSize);
}

void BackgroundInfo::Loop(float moveSpd, float deltaTime) {
    for (BackGroundLayer& layer : layers) layer.Loop(currentShinkSpeed * moveSpd, deltaTime);
    SetAniMove(-Global::Manager::Battle().Now()->TimeScale() * moveSpd * deltaTime);
}

void BackgroundInfo::SetColorTintFade(float fadeAmt) {
    for (const BackGroundLayer& layer : layers) layer.ChangeColorTintFade(fadeAmt);
}

void BackgroundInfo::SetAniMove(float step) {
    ani->Translate({step, 0});
    aniCopy->Translate({step, 0});
    // At width 20, a strip at -20.5 whose copy is at -0.5 goes to 19.5. Measuring from the other
    // one leaves no gap, however far the step overshot.
    if (ani->WorldPosition().x < -aniSize) PlaceBehind(*ani, *aniCopy, aniSize);
    if (aniCopy->WorldPosition().x < -aniSize) PlaceBehind(*aniCopy, *ani, aniSize);
}
