#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// The golden bells outside the guild's home, with a line that explains them in turn.
class GoldenBellPanel : public TSBasePanel {
    COMPONENT(GoldenBellPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    void OnDisable() override { CancelCalls(); }
    void InfoTextLoop();

    Ref<Node> GOGoodsGrid, GOCloseBtn;
    Ref<Label> LBInfo;
    size_t line = 0;
};
