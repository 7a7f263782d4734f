#pragma once

#include "ui/panels/base/BasePanel.h"

class Sprite;

// A side panel that stays open with the scene and slides in and out by itself; its ground is as high as the screen.
class VerticalBasePanel : public BasePanel {
    COMPONENT(VerticalBasePanel, BasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

    Ref<Sprite> bg;
    Ref<Node> frames;

private:
    void Fit();
    void UpdateFrameAnchors();
};
