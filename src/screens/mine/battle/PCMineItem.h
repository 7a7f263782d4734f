#pragma once

#include "core/numbers/BigInteger.h"
#include "engine/motion/tween/TweenHandle.h"
#include "engine/scene/Node.h"

class Effect;
class Label;
class MineDefenseMainPanel;
class Progress;
class Sprite;
class UpAndFadeNum;
class ZYUIPartclePlay;
namespace App::Game {
struct BattleUnit;
}

// A place of the mine's two teams: who has it, what the next level costs, and health or rage. A tap buys a level, a
// held finger buys on; the fallen are revived.
class PCMineItem : public Component {
    COMPONENT(PCMineItem, Component)
    enum class ITEM_STATE { INVAILD, LEVELUP, DEAD, COOLTIME, EMPTY };

    void Init(int key, bool isFighter, const Ref<MineDefenseMainPanel>& screen);
    ITEM_STATE CurState() const;

    void SetData();
    void SetText();
    void SetDisplay();
    void SetUpgradeState();  // how near the run's gold is to the next level
    void SetAdvantage(bool isActive);
    void SetLevelUpEffect(int levels);
    void SetRevive();
    // A clip of the seat that the slot stands on: "idle", "select", "changing" ...
    void SetAnimation(std::string_view move);

private:
    void OnCreate() override;
    void OnFrame() override;
    App::Game::BattleUnit* Member() const;

    void SetIcon();
    void SetFace(bool isLevelling);
    void ShowHealth();
    void ShowRage();
    void StepHold();

    void OnClickLevelUP();
    void OnPressLevelUP(bool isDown);
    void OnClickSelect();
    void OnClickRage();
    void AskToRevive();

    Ref<Node> buttonLevelUP, buttonLevelUpAll, buttonRage, buttonSelect;
    Ref<Label> labelGrade, labelLevel, labelCoolTime, labelGold, labelSkillTimer;
    Ref<Sprite> iconChar, hpForeground, skillIcon, skillIconGray, goldProgress;
    Ref<Progress> hpBar;
    Ref<Node> objAutoLevel, objRetired, objCoolTime, objEmptySlot, objExistSlot, objRetiredBubble, objAdvantage,
        goldReady;
    Ref<Node> skillGrp, skillReadySet, skillActiveSet, fxBackPivot, fxFrontPivot, faceGrp, gfxPanel, reviveEffectGrid;

    Lease<MineDefenseMainPanel> mdmPanel;
    int primaryKey = 0;
    bool isPlay = false;
    ITEM_STATE shownState = ITEM_STATE::INVAILD;
    int shownIdx = 0;
    bool isAdvantage = false;
    bool isCharing = false;  // a rage can be begun
    bool isPress = false;
    float timePress = 0;
    BigInteger currentGold;

    std::string face;
    TweenHandle faceBack, pop;
    Lease<UpAndFadeNum> gained;  // the levels, rising over the face
    std::vector<Lease<Effect>> fxListUpgrade;
    Lease<Node> fxUpgradeBack, fxUpgradeFront;
    Ref<ZYUIPartclePlay> partclePlayRevive;
};
