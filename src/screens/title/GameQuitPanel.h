#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// Asks whether to leave the game; the back key opens it when there is nothing else to close.
class GameQuitPanel : public TSBasePanel {
    COMPONENT(GameQuitPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void ClickGameQuitBtn();

    Ref<Label> labelAsk;
    Ref<Node> GOQuiteBtn, GOCloseBtn;
};
