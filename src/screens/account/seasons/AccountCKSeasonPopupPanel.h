#pragma once

#include "engine/content/Template.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;

// All seasons of the capsule tower, the latest first.
class AccountCKSeasonPopupPanel : public TSBasePanel {
    COMPONENT(AccountCKSeasonPopupPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;

private:
    Template Pref;
    Ref<Node> buttonClose, grid;
    Ref<Label> labelTitle;
};
