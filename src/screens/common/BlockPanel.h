#pragma once

#include "ui/helpers/Hierarchy.h"
#include "ui/panels/base/TSBasePanel.h"

// Tells that the account is blocked, and offers to quit or to write to the support. The second argument is the message.
class BlockPanel : public TSBasePanel {
    COMPONENT(BlockPanel, TSBasePanel)

    void OnCreate() override;
    void Init(UI_PANEL id, const Args& arguments) override;
    // The back key quits too: behind this panel the line is closed for good.
    void ClickCloseBtn(const Ref<Node>&) override;

private:
    App::UI::NodeMap nodes;
};
