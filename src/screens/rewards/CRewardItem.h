#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// The card of a day's reward: its picture, its name and how many. A slot shows the large pictures of the shop.
class CRewardItem : public Component {
    COMPONENT(CRewardItem, Component)

    // The index is the weapon's or the box's id; other rewards have none.
    void Init(int rewardType, int rewardCount, int rewardIdx);
    // Grey once it was taken, yellow before.
    void SetChecked(bool isSelect);
    void SetMultiply(int multiply);

private:
    void SetData();
    std::string Show();
    std::string ShowWeapon();
    std::string ShowBox();

    int rewardType = 0, rewardIdx = 0, rewardCount = 0;
    bool showCount = true, isSlot = false;
    float WeaponSize = 1;
    Ref<Label> labelBonus, labelText;
    Ref<Sprite> spIcon, spArmsBox;
    std::vector<Ref<Sprite>> spWpIconList;  // one over the other
    Ref<Node> goWeaponGrp, goCommonGrp;
};
