#pragma once

#include "ui/panels/base/BasePanel.h"

class Label;

// Between two stages of a dungeon: which way, or, where there is only one, a moment to breathe.
class DgForkPanel : public BasePanel {
    COMPONENT(DgForkPanel, BasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    // The cards of the ways, as the record has them now.
    void UpdateForkRewardIcon();

private:
    void SetTimer();
    void ClickForkNextBtn(int route);
    void ClickQuitBtn();

    Ref<Node> GOForkGrid, GONextGrp, GOCloseBtnGrp;
    Ref<Label> LBTimer;
};
