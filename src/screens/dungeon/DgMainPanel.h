#pragma once

#include "screens/lobbies/FightPanel.h"

class DgCharItem;
class GameSpdBtn;
class Sprite;

// The screen over a stage of a dungeon. Its way out asks first, and the dungeon waits.
class DgMainPanel : public FightPanel {
    COMPONENT(DgMainPanel, FightPanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;
    void SetDeadPC(int charIdx) override;
    void OnClickGiveUpButton() override;

    void UpdateGameSpdIcon();
    // Makes room for the rewards that are shown above the battle.
    void OnShowRewardInventory(bool is_show);

protected:
    float RemainTime() const override;

private:
    void SetRageSlots();
    void SetCharItem();
    void SetAccountInfo();

    Ref<Node> GOPartyGrp, GOGameSpdGrp;
    Ref<Sprite> SPAccountIcon, SPAccountBg;
    Ref<Label> LBPartyLv;
    Ref<GameSpdBtn> gameSpd;
    std::vector<Ref<DgCharItem>> charItems;
};
