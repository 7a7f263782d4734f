/*
 * Declares the share window, whose text is worked out once per refresh and then used for both the
 * title and the post.
 */
#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;

// Something to be proud of: telling others brings diamonds.
class FackbookSharePanel : public TSBasePanel {
    COMPONENT(FackbookSharePanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }
    void SetData();

private:
    void SetInfo();
    void SetDesc();
    std::string ShareText() const;
    void ClickWatchBtn(const Ref<Node>& go);
    void ClickShareBtn();
    void OnShowUAShareCB(bool success, const std::string& message);
    void FBShareCallback();

    Ref<Node> GOCloseBtn, GONeverSee, GOOneDay, GOFacebackShare;
    Ref<Label> LBTitleInfo, LBDesc;
    // Filled by SetInfo, so it must have run before ClickShareBtn passes this on.
    std::string shareContent;
    bool isSharing = false;
};
