#pragma once

#include "engine/scene/Node.h"

class Label;
class Progress;

// What brings more gold, karma and boxes, and how many diamonds today's dances still give.
class AccountNoncombatInfoGroup : public Component {
    COMPONENT(AccountNoncombatInfoGroup, Component)

    void SetEcononmy();

private:
    void SetFeverGem();

    Ref<Label> labelExpBonus, labelBoxBonus, labelFeverGem, labelWembGetGold, labelWembUpgradeCostDecrease;
    Ref<Label> labelCharUpgradeCostDecrease, labelWembGetGoldTimeDecrease;
    Ref<Progress> barFeverGem;
};
