#pragma once

#include "engine/scene/Node.h"

class Sprite;

// A bar: its value, from 0 to 1, is the fill of its front sprite, and of the pictures that lie right on that.
class Progress : public Component {
    COMPONENT(Progress, Component)

    float Value() const { return value; }

    // Clamps; NaN is refused. `onChange` is raised inside this call, and only when the value differs.
    void SetValue(float to);

    Ref<Sprite> Foreground() const { return foreground; }
    void SetForeground(const Ref<Sprite>& sprite);

    // Shows the value anew.
    virtual void Redraw();

    Event<> onChange;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    float value = 0;
    std::string front = "Front";
    Ref<Sprite> foreground;
};
