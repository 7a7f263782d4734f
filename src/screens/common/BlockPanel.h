#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// Tells that the account is blocked, and offers to quit or to write to the support.
class BlockPanel : public TSBasePanel {
    COMPONENT(BlockPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    // The back key quits too: behind this panel the line is closed for good.
    void ClickCloseBtn(const Ref<Node>&) override;

private:
    void ClickInquiryBtn();

    Ref<Label> LBMsg;
    Ref<Node> GOConfirmBtn, GOInquiryBtn;
};
