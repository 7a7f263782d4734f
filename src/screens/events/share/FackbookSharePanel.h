#pragma once

#include "ui/helpers/Hierarchy.h"
#include "ui/panels/base/TSBasePanel.h"

// Something to be proud of: telling others brings diamonds.
class FackbookSharePanel : public TSBasePanel {
    COMPONENT(FackbookSharePanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }
    void SetData();

private:
    void SetEvent();
    void SetInfo();
    void SetDesc();
    std::string ShareText() const;
    void ClickWatchBtn(const Ref<Node>& go);
    void ClickShareBtn();
    void OnShowUAShareCB(bool success, const std::string& message);
    void FBShareCallback();

    App::UI::NodeMap nodes;
    std::string shareContent;
};
