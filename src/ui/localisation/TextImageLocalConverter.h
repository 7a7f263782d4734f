#pragma once

#include "engine/scene/Component.h"

// Turns a sprite with drawn words into its twin of the player's language: title_btn_KO into title_btn_JP.
class TextImageLocalConverter : public Component {
    COMPONENT(TextImageLocalConverter, Component)

    // After the sprite's name or the language was changed.
    void Refresh();
    void OnStart() override { Refresh(); }
};
