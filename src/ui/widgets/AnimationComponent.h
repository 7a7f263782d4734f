#pragma once

#include <string>

#include "engine/draw/Sprite.h"

// What the events of a clip can call.
class AnimationComponent : public Component {
    COMPONENT(AnimationComponent, Component)

    // What ChangeIcon is going to do.
    void SetIconSprite(const Ref<Sprite>& sprite) { changeIcon = sprite; }
    void SetIconName(std::string name) { changeIconName = std::move(name); }

    void ChangeIcon();
    void SetActiveFalse();
    void StartSound();

private:
    Ref<Sprite> changeIcon;
    std::string changeIconName;
    Ref<Node> mdmPanel;  // the screen whose clip this is
};
