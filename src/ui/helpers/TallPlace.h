#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Placement.h"

// Where a node stands, how large and with which picture, while the window is much higher than wide. Measured in a
// window of 9:16; a less high one has it all smaller.
class TallPlace : public Component {
    COMPONENT(TallPlace, Component)

    static void Give(const Ref<Node>& node, Vec2 at, float scale, std::string_view art = {});
    static bool IsWindowTall();

private:
    void OnCreate() override;
    void Fit();

    Vec2 at;  // from the middle of the parent's box
    float scale = 1;
    std::string art, usualArt;
    Placement usual;
};
