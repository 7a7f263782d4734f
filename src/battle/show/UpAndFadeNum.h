#pragma once

#include "engine/scene/Component.h"

class Label;
class Tween;

// The levels gained, rising over a card. It plays once and is destroyed.
class UpAndFadeNum : public Component {
    COMPONENT(UpAndFadeNum, Component)

    void Play(int level = 1);
    bool IsPlaying() const { return isPlaying; }

private:
    void SetUp();
    void Finish();

    bool isPlaying = false;
    Ref<Label> label;
    Lease<Tween> moveUp, sizeDown;
};
