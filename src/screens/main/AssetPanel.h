#pragma once

#include "ui/panels/base/BasePanel.h"

// A bar of ways to other screens for a template to carry: each button says by its name where it leads. No screen has
// it.
class AssetPanel : public BasePanel {
    COMPONENT(AssetPanel, BasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void EventController(const Ref<Node>& button);
    void AchiBtnClick();
};
