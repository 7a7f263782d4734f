#pragma once

#include "engine/motion/tween/TweenHandle.h"
#include "engine/scene/Component.h"

class Label;

// A number that counts up from 0 whenever it changes.
class MissionPanelStatAnimation : public Component {
    COMPONENT(MissionPanelStatAnimation, Component)

    // At once. The format's "{0}" is the number; none shows it alone.
    void Init(float number, std::string format = {}, bool isInteger = false);
    void StartAnimation(float target);

private:
    void OnDisable() override { count.Kill(); }
    void SetLabel() const;

    Ref<Label> label;
    std::string formatString;
    bool isShowInteger = false;
    float cur = 0;
    TweenHandle count;
};
