#pragma once

#include "engine/scene/Component.h"

class Label;
class Tween;

// The levels gained, rising over a card. It plays once and is destroyed.
class UpAndFadeNum : public Component {
    COMPONENT(UpAndFadeNum, Component)

    void Play(int level = 1);
    // More while it is seen: the number grows where it stands.
    void Grow(int by);
    bool IsPlaying() const { return isPlaying; }

private:
    void SetUp();
    void Show(int level);
    void Finish();

    bool isPlaying = false;
    int shown = 0;
    Ref<Label> label;
    Lease<Tween> moveUp, sizeDown;
};
