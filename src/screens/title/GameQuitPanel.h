#pragma once

#include "ui/panels/base/TSBasePanel.h"

// Asks whether to leave the game; the back key opens it when there is nothing else to close.
class GameQuitPanel : public TSBasePanel {
    COMPONENT(GameQuitPanel, TSBasePanel)

private:
    void ClickGameQuitBtn();

    Ref<Node> GOQuiteBtn, GOCloseBtn;
};
