#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// A weapon among the rewards of several runs; a touch keeps it while the others are changed.
class DgClearWeaponItem : public Component {
    COMPONENT(DgClearWeaponItem, Component)

    void Init(int weaponIdx, int count, int order, Handler<DgClearWeaponItem&> touched);
    void SetHeld(bool on);
    int RewardOrder() const { return rewardOrder; }

private:
    void OnClickItem() { onTouch(*this); }

    Ref<Sprite> SPEffect, SPWeaponIcon, SPWeaponShadow;
    Ref<Label> LBWeaponCount;
    Ref<Node> GOCheckOn, LBCheckOff;
    int rewardOrder = 0;
    Handler<DgClearWeaponItem&> onTouch;
};
