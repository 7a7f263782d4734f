#pragma once

#include "ui/helpers/Hierarchy.h"
#include "ui/panels/base/TSBasePanel.h"

class TableLayout;
namespace App::Net {
struct OffRewards;
}

// What the party earned while the player was away (Global::Data::OffRewards, already applied), and the offer to double
// it for diamonds. Confirmed, it leads on to the day's event window or the renewal of a package.
class OfflineRewardPanel : public TSBasePanel {
    COMPONENT(OfflineRewardPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;

private:
    void OnCreate() override;
    void SetText();
    void SetData();
    void ShowStages(const App::Net::OffRewards& rewards);
    void ShowFinds(const App::Net::OffRewards& rewards);
    void Write(const std::string& label, const std::string& text);
    void ClosePanel();
    void BonusBtnClick();

    Ref<Node> buttonConfirm, buttonBonus;
    std::vector<Ref<Node>> offLimitTexts;  // shown when the double brings no stages
    std::vector<Ref<TableLayout>> stageTitleTables;
    std::vector<Ref<Label>> labelBoxes;  // for the box types 100, 200, ...
    Ref<Label> labelOffInfoTitle, labelWarpChanceTitle, labelDesc, labelBubble;
    std::vector<Ref<Label>> labelStageName, labelLimitName;
    Ref<Node> tfJumpGrp;
    App::UI::NodeMap jumpGrpNode;
    bool canDouble = false;
};
