#pragma once

#include "net/operations/Raids.h"
#include "screens/lobbies/BossFigure.h"
#include "tables/rows/CGuild_Raid.h"
#include "ui/panels/base/TSBasePanel.h"

class Animator;
class DamageRankContainer;
class Label;
class Progress;
class Sprite;
class ZYUIPartclePlay;

// How a fight of the guild's raid ended: what is left of the boss, who hurt him most, and what every fight brings. It
// leaves by itself when all is told.
class RaidResultPanel : public TSBasePanel {
    COMPONENT(RaidResultPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void ExitPanel();

private:
    struct RewardItem {
        RECORD(RewardItem)
        Ref<Node> go;
        Ref<Sprite> icon;
        Ref<Label> labelName, labelAmount;
    };

    void OnAnimEventDamageMeter1() { PlayDamage(0); }
    void OnAnimEventDamageMeter2() { PlayDamage(1); }
    void OnAnimEventDamageMeter3() { PlayDamage(2); }
    void OnAnimEventDamageMeter4() { PlayDamage(3); }
    void OnAnimEventDamageMeter5() { PlayDamage(4); }
    void OnAnimEventCompleteAnimation();
    void PlayDamage(int place);

    void SetBossInfo(bool isKilled);
    void SetHpAndDamage(bool isKilled);
    void SetRewardInfo();

    Ref<DamageRankContainer> damageRankContainer;
    Ref<Animator> mainAnim;
    Ref<Node> monsterPivot, buttonClose, rewardsCoveredObj;
    Ref<Progress> sliderMonsterHp;
    Ref<Label> labelTitle, labelMonsterName, labelMonsterProperty, labelMonsterHp, labelDamage, labelDamagePercent;
    std::vector<RewardItem> rewardItems;  // raid points, diamonds, speed and a box

    TBL::Data::CGuild_Raid raid;
    BossFigure boss;
    Ref<ZYUIPartclePlay> fxWin;
};
