#pragma once

#include "engine/content/Template.h"
#include "ui/panels/base/TSBasePanel.h"

class ScrollView;

// What every party level gives, the party's own one marked.
class AccountLevelInfoPanel : public TSBasePanel {
    COMPONENT(AccountLevelInfoPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Ref<Node> grid, buttonClose;
    Ref<ScrollView> mPanel;
    Template listPref;
};
