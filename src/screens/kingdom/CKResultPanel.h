#pragma once

#include "net/connection/Ask.h"
#include "screens/lobbies/BossFigure.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/FightResults.h"

class Animator;
class DamageRankContainer;
class Label;
class Progress;
class ZYUIPartclePlay;

// How a fight in the capsule tower ended. A lost one may be fought on for keys while the numbers run.
class CKResultPanel : public TSBasePanel {
    COMPONENT(CKResultPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;
    bool ActionAndroidBackButton() override;
    void ExitPanel();

private:
    void OnAnimEventDamageMeter1() { PlayDamage(0); }
    void OnAnimEventDamageMeter2() { PlayDamage(1); }
    void OnAnimEventDamageMeter3() { PlayDamage(2); }
    void OnAnimEventDamageMeter4() { PlayDamage(3); }
    void OnAnimEventDamageMeter5() { PlayDamage(4); }
    void OnAnimEventEndCountDown();
    void OnAnimEventStartContinue();
    void OnAnimEventClear();
    void PlayDamage(int place);

    void SetResult();
    void SetBossHp();
    void SetRewardInfo();
    App::Net::RewardList LostRewards() const;
    bool CanContinue() const;
    void OnClickButtonRetry();
    void OnClickButtonDontRetry();

    Ref<DamageRankContainer> damageRankContainer;
    Ref<Animator> mainAnim;
    Ref<Node> monsterPivot, buttonClose, buttonRetry, buttonDontRetry;
    Ref<Label> labelTitle, labelMonsterInfo, labelMonsterName, labelMonsterHp, labelRewardTitle, labelSpeechFailResult,
        labelTimeContinued;
    Ref<Progress> sliderMonsterHp;
    std::vector<Ref<Node>> rewardSlots, rewardEmptyObjs;

    App::UI::TowerResultOpening result;
    bool isSelectedRetry = false;  // the player has chosen
    bool isContinuing = false;     // from that choice until the fight loads, nothing leads elsewhere
    int kingdomIdx = 0;            // the floor that was fought for
    double hpPercent = 0;
    BossFigure boss;
    Ref<ZYUIPartclePlay> fxWin;
};
