#pragma once

#include "engine/scene/Component.h"

class Sprite;

// The flag of the player's own guild.
class UIGuildFlag : public Component {
    COMPONENT(UIGuildFlag, Component)

    void SetData();

private:
    Ref<Sprite> spriteMark, spriteFlagColor, spritePattern;
};
