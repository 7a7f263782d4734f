#pragma once

#include "engine/widgets/ClickList.h"

// Makes its node take touches and calls a list of handlers on a click. While pressed it shows its picture + "_down" and
// its children sink; while disabled it shows + "_off" and is silent, but still covers what lies behind it.
class Button : public Component {
    COMPONENT(Button, Component)

    void OnClick();
    void OnPress(bool down);

    // Any button was clicked; the game lets it be heard.
    static Event<const Button&>& AnyClick();

    ClickList onClick;
    std::string sound;

private:
    struct Sunk {
        Lease<Node> child;
        float from;
    };

    void OnCreate() override;
    void OnSwitched() override { ShowPressed(false); }
    void OnDisable() override { ShowPressed(false); }
    void OnDestroy() override { onClick.Clear(); }
    void OnDragStart() { ShowPressed(false); }
    void ShowPressed(bool pressed);

    std::string click;
    std::vector<Sunk> sunk;
};
