/*
 * Drives a reel with three strips: the result strip moves off, two others loop, and the result
 * strip comes back in at `stopPos`. Spin starts it all; from there each loop's end starts the
 * next, and the end of object3's loops counts down until BeginToStop brings the result in. A
 * routine then waits and reports the stop. StopSlot breaks this chain at any point.
 */
#include "ui/widgets/SlotReel.h"

#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Grid.h"

DESCRIBE(SlotReel) {
    FIELD(slotPlayCount, stopPos, stopSoundDelay, object1, object2, object3);
}

namespace {

// Both tweens sit on the same node, so only their group tells them apart.
enum Group { MOVE_OFF = 50, MOVE_IN = 52 };  // of the tweens on the strip with the result

constexpr float FIRST_ROW = -480;  // where that strip stands to show its first row
constexpr float LOOP_DELAY = 0.2f;

Ref<MoveTween> TweenOf(const Node& strip, int group) {
    for (const auto& tween : strip.GetAll<MoveTween>())
        if (tween->group == group) return tween;
    return nullptr;
}

}  // namespace

void SlotReel::OnCreate() {
    tween1 = TweenOf(*object1->GetNode(), MOVE_OFF);
    tween3 = TweenOf(*object1->GetNode(), MOVE_IN);
    tween2 = object2->Get<MoveTween>();
    tween2_1 = object3->Get<MoveTween>();
    // The loops overwrite the tweens' delays with LOOP_DELAY, so Spin needs these copies to put
    // the first delays back.
    delay2 = tween2->delay;
    delay2_1 = tween2_1->delay;
    tween2->onFinished.Add(On(this, &SlotReel::tween2Finish));
    tween2_1->onFinished.Add(On(this, &SlotReel::tween2_1Finish));
}

float SlotReel::GetStopPosition(int slotNum) const {
    // With cells 100 high, slot 1 stands at -480 and slot 3 at 2 * 100 - 480 = -280.
    return static_cast<float>(slotNum - 1) * object1->cell.y + FIRST_ROW;
}

void SlotReel::Rest(int slotNum) {
    object1->GetNode()->SetLocalPosition({0, GetStopPosition(slotNum), 0});
    object1->GetNode()->SetActive(true);
    object2->SetActive(false);
    object3->SetActive(false);
}

void SlotReel::Spin() {
    slotCount = slotPlayCount;
    tween1->from = object1->GetNode()->LocalPosition();
    tween1->Restart();
    object2->SetActive(true);
    object3->SetActive(true);
    tween2->delay = delay2;
    tween2_1->delay = delay2_1;
    tween2->Restart();
    tween2_1->Restart();
}

// Both strips go round until they are hidden, which ends their tweens too.
void SlotReel::tween2Finish() {
    if (slotCount < 0) object2->SetActive(false);
    tween2->delay = LOOP_DELAY;
    tween2->Restart();
}

void SlotReel::tween2_1Finish() {
    if (slotCount < 0) object3->SetActive(false);
    // With slotPlayCount 5, the sixth end finds 0 and brings the result in; the strips go on for
    // one more loop and are hidden when the count is below 0.
    if (slotCount == 0) BeginToStop();
    --slotCount;
    tween2_1->delay = LOOP_DELAY;
    tween2_1->Restart();
}

void SlotReel::BeginToStop() {
    // `stopPos` is read only now, so it may still be set while the reel turns.
    tween3->to = {0, GetStopPosition(stopPos), 0};
    tween3->Restart();
    stopping = Start(StopAudioPaly());
}

Routine SlotReel::StopAudioPaly() {
    co_await Wait::Seconds(stopSoundDelay);
    AniFinish();
    if (const auto sound = GetNode()->Get<Sound>(); sound && GameOption::EffectSound()) sound->Play();
}

void SlotReel::StopSlot() {
    // Ended first, or AniFinish would still be called after the reel was halted.
    stopping.Stop();
    for (const Ref<Node>& strip : {object1->GetNode(), object2, object3}) strip->SetActive(true);
    for (const auto& tween : {tween1, tween2, tween2_1, tween3}) {
        tween->ResetToBeginning();
        tween->SetEnabled(false);
    }
}

void SlotReel::StopSound() {
    if (const auto sound = GetNode()->Get<Sound>()) sound->Stop();
}
