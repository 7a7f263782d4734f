/*
 * Steps tweens from one shared list in the loop's ANIMATE phase. Start puts a tween in the list;
 * each step turns its elapsed time into a pass and a share, and Show hands the eased share to the
 * setter that `begin` returned. Tweens that have ended are swept out after the stepping.
 */
#include "engine/motion/tween/CodeTween.h"

#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/motion/Playhead.h"
#include "engine/scene/Loop.h"

namespace {

struct Runner : Object {
    Runner() { Loop::At(Loop::Phase::ANIMATE).Add(On(this, &Runner::Step)); }
    ~Runner() override {
        for (Ref<CodeTween>& tween : tweens) LetGo(*tween.GetEvenDestroyed());
    }

    static void LetGo(CodeTween& tween) {
        tween.Kill();
        tween.apply = nullptr;
    }

    void Step() {
        // The count is fixed beforehand, so tweens started by a callback wait for the next step.
        // An index stays good when the list grows.
        for (size_t i = 0, count = tweens.size(); i < count; i++) {
            CodeTween* tween = tweens[i].Get();
            if (tween && !Guard("tween", [tween] { tween->Step(); })) tween->Kill();
        }
        for (Ref<CodeTween>& tween : tweens)
            if (!tween) LetGo(*tween.GetEvenDestroyed());
        std::erase_if(tweens, [](const Ref<CodeTween>& tween) { return !tween; });
    }

    std::vector<Ref<CodeTween>> tweens;
};

}  // namespace

Ref<CodeTween> CodeTween::Start(float seconds, std::function<Apply()> begin, Ref<CodeTween> tween) {
    tween->duration = std::max(0.f, seconds);
    tween->begin = std::move(begin);
    Service<Runner>().tweens.push_back(tween);
    return tween;
}

const std::vector<Ref<CodeTween>>& CodeTween::Running() {
    return Service<Runner>().tweens;
}

void CodeTween::Step() {
    if (!IsAlive()) return Kill();
    elapsed += realTime ? Time::UnscaledDelta() : Time::Delta();
    double time = elapsed - delay + Playhead::HAIR;
    if (time < 0) return;
    // Negative `passes` go on until killed, unless the duration is 0.
    if (duration == 0 || (passes >= 0 && time >= double(duration) * passes)) return Complete();
    double pass = std::floor(time / duration);
    Show(int(std::fmod(pass, 2)), float((time - Playhead::HAIR) / duration - pass));
}

void CodeTween::Show(int pass, float share) {
    // The start value is read at the first showing, after the delay, and only once.
    if (begin) apply = std::exchange(begin, nullptr)();
    if (apply) apply(curve.At(swing && pass % 2 ? 1 - share : share));
}

void CodeTween::Complete() {
    // Two swinging passes end in pass 1, where share 1 turns into 0: back at the start.
    if (IsAlive()) Show(std::max(passes - 1, 0), 1);
    // Taken out first, because Kill clears it.
    Action completion = IsAlive() ? onComplete : Action();
    Kill();
    completion();
}

// `apply` stays, since it may be what is running. The completion goes: it may hold what holds this tween's handle.
void CodeTween::Kill() {
    MarkDestroyed();
    begin = nullptr;
    onComplete = nullptr;
}
