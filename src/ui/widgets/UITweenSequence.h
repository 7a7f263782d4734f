#pragma once

#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

class Tween;

// Plays the tweens of its node one after the other, by their groups, forward or backward.
class UITweenSequence : public Component {
    COMPONENT(UITweenSequence, Component)

    NESTED_NAMED_ENUM(PlayType, Loop, Once);

    // `callback` hears the end of a run that is played once.
    void Play(bool is_forward, Action callback = {});
    bool IsPlaying() const;

    // Stops, and puts everything back to its beginning.
    void ResetAllTweens();

    bool isStart = true;  // begins by itself
    PlayType playType = PlayType::Loop;

private:
    void OnStart() override;
    void OnDestroy() override { callback = nullptr; }
    void Collect();
    void Next();
    void PlayCurrent();

    std::vector<Ref<Tween>> tweens;
    int curGroupId = 0;  // the place of the one that plays
    bool isForward = true;
    Action callback;
};
