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
    void OnFocus(bool gained) override;
    void ClickCloseBtn(const Ref<Node>&) override { isDoubleWanted ? ClosePanel() : EndPanel(); }

private:
    void SetData();
    void MoveOffer();
    void SetButton(const App::Net::OffRewards& rewards);
    void ShowOffer(const App::Net::OffRewards& rewards);
    void ShowFinds(const App::Net::OffRewards& rewards);
    void ClosePanel();
    void BonusBtnClick();
    // `rides`: the party is seen on its way.
    void Double(bool rides);

    Ref<Node> buttonConfirm, buttonBonus;
    std::vector<Ref<Node>> offLimitTexts;  // shown when the double brings no stages
    std::vector<Ref<TableLayout>> stageTitleTables;
    std::vector<Ref<Label>> labelBoxes;  // for the box types 100, 200, ...
    std::vector<Ref<Label>> labelCandies;
    Ref<Label> LBBounsButtonTitle, LBStartStage1, LBStage, LBGold, LBStartStage2, LBJumpStage, LBJumpGold, labelOffer,
        labelBubble, labelWay;
    Ref<Node> arrowReached;
    int carries = 0;   // of the run, with the absence that is told
    int farthest = 0;  // that the party comes without the player
    bool canDouble = false;
    bool isDoubleWanted = false;  // it begins with the next fight
};
