#pragma once

#include "net/operations/PvPMatches.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;
class ZYUIPartclePlay;

// How a duel ended, what it brought and where that leaves the player in the league. It leaves by itself.
class PvPResultPanel : public TSBasePanel {
    COMPONENT(PvPResultPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;
    void ClickQuitBtn();

private:
    void ShowOutcome();
    void ShowRewards();
    void ShowStanding();

    Ref<Node> winGroup, loseGroup, drawGroup, effectPivot, buttonClose;
    Ref<Sprite> iconBox;
    Ref<Label> labelPointIcon, labelPoint, labelDiamond, labelBuff, labelBoxName, labelBoxCount, labelPoints,
        labelRanks;
    std::string winSound, loseSound;

    Ref<const App::Net::PvPGameEnd::Ack> resultData;
    std::vector<Ref<ZYUIPartclePlay>> partclePalys;  // of a win
};
