#pragma once

#include "ui/panels/base/TSBasePanel.h"

class Label;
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
    void OnFrame() override;

private:
    void SetData();
    void ShowWayOn();
    void ShowFinds(const App::Net::OffRewards& rewards);
    void ClosePanel();
    void BonusBtnClick();
    void Double();

    Ref<Node> buttonConfirm, buttonBonus;
    std::vector<Ref<Node>> offLimitTexts;  // shown when the double brings no stages
    std::vector<Ref<TableLayout>> stageTitleTables;
    std::vector<Ref<Label>> labelBoxes;  // for the box types 100, 200, ...
    std::vector<Ref<Label>> labelCandies;
    Ref<Label> LBBounsButtonTitle, LBStartStage1, LBStage, LBGold, LBStartStage2, LBJumpStage, LBJumpGold;
    bool canDouble = false;
    bool isDoubleWanted = false;  // it begins with the next fight
};
