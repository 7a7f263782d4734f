#pragma once

#include <string>

#include "engine/scene/Component.h"

class Figure;

// Plays effects when a figure tells an event: those in the node of the event's name below the child "FxList".
class AnimEventEffectTester : public Component {
    COMPONENT(AnimEventEffectTester, Component)

private:
    void OnStart() override;
    void PlayEffects(const std::string& event);

    Ref<Figure> anim;  // the one below its node, when the template names none
};
