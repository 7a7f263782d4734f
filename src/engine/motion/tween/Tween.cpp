/*
 * Moves a node's tween along by keeping `progress` between 0 and 1 and applying the curve's value
 * for it. OnAnimate uses up the delay first, then adds the frame's share of the duration, and
 * either wraps round or finishes. Finishing disables the tween, so it takes a Play or Restart to
 * move it again.
 */
#include "engine/motion/tween/Tween.h"

#include "engine/base/Time.h"
#include "engine/motion/Playhead.h"
#include "engine/scene/Node.h"

DESCRIBE(Tween) {
    FIELD_AS(duration, "time");
    FIELD(delay, curve, group, play, finish);
}

std::vector<Ref<Tween>> Tween::OfGroup(const Ref<Node>& node, int group) {
    std::vector<Ref<Tween>> tweens = node->GetAll<Tween>();
    std::erase_if(tweens, [group](const Ref<Tween>& tween) { return tween->group != group; });
    return tweens;
}

void Tween::PlayGroup(const Ref<Node>& node, int group) {
    for (const Ref<Tween>& tween : OfGroup(node, group)) tween->Restart();
}

void Tween::Play(bool toTheEnd) {
    forward = toTheEnd;
    SetEnabled(true);
}

void Tween::Sample(float share) {
    progress = std::clamp(share, 0.f, 1.f);
    waited = 0;
    resting = false;
    Apply(curve.At(share));
}

void Tween::Restart() {
    ResetToBeginning();
    PlayForward();
}

void Tween::OnCreate() {
    if (Ref<Component> receiver = finish.empty() ? nullptr : GetNode()->FindReceiver(finish))
        onFinished.Add(receiver->HandlerByName<>(finish));
    if (play == TweenPlay::CODE) SetEnabled(false);
}

void Tween::OnShow() {
    if (play == TweenPlay::ONCE) {
        Restart();
    } else if (play != TweenPlay::CODE && IsEnabled()) {
        Apply(curve.At(float(progress)));
    }
}

void Tween::OnAnimate() {
    double end = forward ? 1 : 0;
    bool endless = (play == TweenPlay::LOOP || play == TweenPlay::SWING) && duration > 0;
    // Played towards the end it already rests at, the tween finishes at once, without waiting out
    // the delay.
    if (!endless && resting && progress == end) return Finish(end);
    resting = false;

    // The delay takes only its part of the frame: with 0.01 s left in a frame of 0.03 s, 0.02 s
    // still count as progress.
    double wait = std::clamp<double>(delay - waited, 0, Time::Delta());
    waited += wait;
    if (waited + Playhead::HAIR < delay) return Apply(curve.At(float(progress)));
    progress = duration > 0 ? progress + (forward ? 1 : -1) * (Time::Delta() - wait) / duration : end;

    if (endless) GoRound();
    bool arrived = !endless && (forward ? progress + Playhead::HAIR >= 1 : progress <= Playhead::HAIR);
    Apply(curve.At(float(arrived ? end : progress)));
    if (arrived) Finish(end);
}

void Tween::GoRound() {
    // Swinging forward to 1.25 gives one turn and 0.25, mirrored to 0.75 and now going back. From
    // there, -0.25 gives turn -1 and 0.75, mirrored to 0.25 and going forward.
    double turns = std::floor(progress);
    progress -= turns;
    if (play == TweenPlay::SWING && std::fmod(turns, 2) != 0) {
        progress = 1 - progress;
        forward = !forward;
    }
}

void Tween::Finish(double end) {
    progress = end;
    waited = 0;
    resting = true;
    // Must come before the handlers, or it would stop a tween that one of them has just restarted.
    SetEnabled(false);
    onFinished.RaiseGuarded("end of a tween");
}

void Tween::OnDestroy() {
    onFinished.Clear();
}
