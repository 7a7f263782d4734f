#pragma once

#include <string>
#include <vector>

#include "engine/motion/Curve.h"
#include "engine/scene/Component.h"

// How a tween of a template starts: by code, once whenever its node is shown, or for ever (again and again, or to and
// fro).
NAMED_ENUM(TweenPlay, CODE, ONCE, LOOP, SWING);

// A tween that stands in a node, from a template or added by code; its kinds are in TweenKinds.h. It runs while it is
// enabled and shown. At an end it disables itself and then calls its finish handlers, which may start it again.
class Tween : public Component {
    COMPONENT(Tween, Component)

    // The tweens of one node that belong to a group.
    static std::vector<Ref<Tween>> OfGroup(const Ref<Node>& node, int group);
    // Restarts them all.
    static void PlayGroup(const Ref<Node>& node, int group);

    // Goes on from where the tween stands. Standing at that end already, it finishes in the next step all the same.
    void Play(bool forward);
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }

    // These put that end's value in place now and let the delay count again; enabled flag and direction stay.
    void ResetToBeginning() { Sample(0); }
    void ResetToEnd() { Sample(1); }
    void Sample(float share);

    // Plays from the beginning, forward, whatever it was doing.
    void Restart();

    // The share of the duration that lies between the beginning and where it stands.
    float Progress() const { return float(progress); }

    void OnCreate() override;
    void OnShow() override;
    void OnAnimate() override;
    void OnDestroy() override;

    float duration = 1;  // a change alters the speed, not the progress
    float delay = 0;
    Curve curve;
    int group = 0;
    TweenPlay play = TweenPlay::CODE;
    Event<> onFinished;

protected:
    // Puts the value for a share of the way in place.
    virtual void Apply(float share) = 0;

private:
    void Finish(double end);
    void GoRound();

    std::string finish;  // the method that the template names
    double progress = 0;
    double waited = 0;
    bool forward = true;
    bool resting = false;  // it has finished and was not moved since
};
