#pragma once

#include "ui/panels/base/BasePanel.h"

class Sprite;

// A small overlay without animation, as the busy indicators are. While it is the newest, the back key does nothing.
class SubBasePanel : public BasePanel {
    COMPONENT(SubBasePanel, BasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    using BasePanel::EndPanel;
    void EndPanel() override;
    void ClickCloseBtn(const Ref<Node>&) override { EndPanel(); }

    Ref<Sprite> bg;
    Ref<Node> barrier;

private:
    void Fit();
};
