/*
 * Runs a sorted list of tweens as a chain: each one's onFinished calls Next, which steps to the
 * neighbouring place and plays it. The list is collected at the first Play and kept, so the
 * handlers are added just once.
 */
#include "ui/widgets/UITweenSequence.h"

#include "engine/motion/tween/Tween.h"
#include "engine/scene/Node.h"

DESCRIBE(UITweenSequence) {
    FIELD(isStart, playType);
}

void UITweenSequence::OnStart() {
    if (isStart) Play(isForward);
}

void UITweenSequence::Collect() {
    tweens = OwnNode().GetAll<Tween>();
    // Tweens of the same group keep their order and still play one after another, since curGroupId
    // counts places and not groups.
    std::ranges::stable_sort(tweens, {}, [](const Ref<Tween>& tween) { return tween->group; });
    for (const Ref<Tween>& tween : tweens) {
        tween->SetEnabled(false);
        tween->onFinished.Add(On(this, &UITweenSequence::Next));
    }
}

void UITweenSequence::Play(bool is_forward, Action onEnd) {
    if (tweens.empty()) Collect();
    if (tweens.empty()) return;
    callback = std::move(onEnd);
    isForward = is_forward;
    curGroupId = isForward ? 0 : static_cast<int>(tweens.size()) - 1;
    PlayCurrent();
}

void UITweenSequence::Next() {
    const int count = static_cast<int>(tweens.size());
    curGroupId += isForward ? 1 : -1;
    const bool isOver = curGroupId < 0 || curGroupId >= count;
    // The callback is taken out before it is called, so it may start a new run with another one.
    if (isOver && playType == PlayType::Once) return std::exchange(callback, {})();
    // Wraps both ways: of three tweens, 3 becomes 0 and -1 becomes 2.
    curGroupId = (curGroupId + count) % count;
    PlayCurrent();
}

void UITweenSequence::PlayCurrent() {
    Tween& tween = *tweens[curGroupId];
    if (playType == PlayType::Loop) tween.Sample(isForward ? 0 : 1);
    tween.Play(isForward);
}

bool UITweenSequence::IsPlaying() const {
    return std::ranges::any_of(tweens, &Tween::IsEnabled);
}

void UITweenSequence::ResetAllTweens() {
    for (const Ref<Tween>& tween : tweens) {
        tween->SetEnabled(false);
        tween->ResetToBeginning();
    }
}
