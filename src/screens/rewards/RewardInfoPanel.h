#pragma once

#include "ui/panels/base/TSBasePanel.h"

class ScrollView;

// What was just won, line by line: App::UI::RewardsOpening.
class RewardInfoPanel : public TSBasePanel {
    COMPONENT(RewardInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;

private:
    Ref<Node> buttonClose, itemTable;
    Ref<ScrollView> scrollView;
};
