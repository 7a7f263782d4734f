#pragma once

#include "engine/base/NamedEnum.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/panels/base/TSBasePanel.h"

// Something to be proud of: telling others brings diamonds. Arguments: TYPE, value, [second value].
class FackbookSharePanel : public TSBasePanel {
    COMPONENT(FackbookSharePanel, TSBasePanel)
    // A party level; a weapon; a hero and the grade reached.
    NESTED_NAMED_ENUM(TYPE, PARTY_LV, WEAPON, GRADE);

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
    TYPE nowPanelType{};
    int value = 0, value2 = 0;
    std::string shareContent;
};
