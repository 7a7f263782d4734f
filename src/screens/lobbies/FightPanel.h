#pragma once

#include "screens/main/icons/UIBuffSet.h"
#include "ui/panels/base/BasePanel.h"
#include "ui/panels/links/GuildScreens.h"

class Label;
class PCItemBattle;
class Sprite;

// What the screens over duels, raids and the tower share: the clock, the speed, the flames of rage, the party and the
// way out. A tenth of a second lies between two refreshes.
class FightPanel : public BasePanel, public App::UI::IFightPanel, public GameSpeedScreen {
    COMPONENT(FightPanel, BasePanel)

    struct Fighter {
        int idx = 0;
        bool isMain = true;
        int order = 0;  // on stand-by, from 1
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void SetDeadPC(int charIdx) override;
    void SetBattleEnterPc(int charIdx) override;
    void GameSpeendBtnClick() override;
    virtual void OnClickGiveUpButton();
    bool ActionAndroidBackButton() override;  // gives up, too

protected:
    virtual void Refresh();
    virtual float RemainTime() const { return 0; }
    virtual void OnConfirmGiveUpBattle() {}

    void ShowFighters(const std::vector<Fighter>& fighters);
    // The party's members that the player has, the front-most first.
    static std::vector<Fighter> InOrder(const std::vector<int>& party);
    void SetGameSpeedBuffSet();

    Ref<Node> buttonGiveUp;
    std::vector<Ref<Sprite>> rageFronts;  // the flames

private:
    void SetRageInfo(int count, float RageGuage);

    Ref<Node> gridCharItems, buffSetContanier;
    std::vector<Ref<Node>> rageIcons;
    Ref<Label> labelTimer;
    std::vector<Ref<PCItemBattle>> charItems;
    Ref<UIBuffSet> gameSpeed;
};
