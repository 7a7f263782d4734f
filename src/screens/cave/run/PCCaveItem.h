#pragma once

#include "engine/scene/Node.h"

class Label;
class Progress;
class Sprite;
class ZYUIPartclePlay;
namespace App::Unit {
class GameUnit;
}

// A party member on the cave's screen: face, grade, health, and the rage skill that a tap lets out.
class PCCaveItem : public Component {
    COMPONENT(PCCaveItem, Component)
    enum class ITEM_STATE { INVAILD, IDLE, DEAD, EMPTY };

    // `idx` is 0 for an empty place. Call it again after every revival.
    void Init(int idx);
    void ShowHealth();
    void SetRevive();
    // Whether the rage skill can be let out now. When it becomes ready, it jumps.
    void SetCharing(bool isAble);

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnClickRage();
    void ShowFace();
    void SetState(ITEM_STATE state);
    void ShowRage();

    Ref<Node> skillGrp, skillReadySet, skillActiveSet, objEmptySlot, objExistSlot, objRetired, buttonRage,
        reviveEffectGrid;
    Ref<Sprite> skillIcon, skillIconGray, iconChar, hpForeground;
    Ref<Label> labelSkillTimer, labelGrade;
    Ref<Progress> hpBar;

    ITEM_STATE currentState = ITEM_STATE::IDLE;
    int charIdx = 0;
    Lease<App::Unit::GameUnit> pc;
    bool isCharing = false;
    Ref<ZYUIPartclePlay> particlePlayRevive;
};
