#pragma once

#include "engine/scene/Component.h"

class Animator;

// Makes a button shine while it has something to offer, through the animator "button" on or below it.
class ButtonAnimationControl : public Component {
    COMPONENT(ButtonAnimationControl, Component)

    enum class ButtonAnimationState { NORMAL, NOTIFIED };

    // A hidden animator plays nothing.
    void SetAnimationState(ButtonAnimationState target_state);

    ButtonAnimationState curState = ButtonAnimationState::NORMAL;

private:
    void OnStart() override { FindAnimator(); }
    void FindAnimator();

    Ref<Animator> animator;
};
