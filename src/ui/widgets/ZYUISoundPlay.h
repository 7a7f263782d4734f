#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

// The effect sound of a button or card, played when its screen says so.
class ZYUISoundPlay : public Component {
    COMPONENT(ZYUISoundPlay, Component)

    // Silent while effect sounds are off.
    void OnApply();
    // Plays nothing: calls back after the length of the sound.
    void OnApply(Action endEvt);
    void OnCancle();

    void OnEnable() override;
    void OnFrame() override;

    std::string apply, cancle;  // paths of sounds
    float volume = 1, pitch = 1;
    bool atShowing = false;  // plays each time its node comes into view

private:
    bool isDue = false;
};
