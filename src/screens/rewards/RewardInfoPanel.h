#pragma once

#include "net/records/RewardList.h"
#include "ui/panels/base/TSBasePanel.h"

class ScrollView;

// What was just won, line by line; the account holds it by now. Arguments: the kind of box (-1: none; nothing reads
// it), a std::vector<RewardList>, [what to do once it is closed, the karma that came with it as text].
class RewardInfoPanel : public TSBasePanel {
    COMPONENT(RewardInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;

private:
    Ref<Node> buttonClose, itemTable;
    Ref<ScrollView> scrollView;
};
