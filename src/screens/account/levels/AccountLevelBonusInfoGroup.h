/*
 * Declares the component that shows what the present party level gives; its labels are filled when
 * SetData is called.
 */
#pragma once

#include "engine/scene/Node.h"

class Label;

// What the party's level gives.
class AccountLevelBonusInfoGroup : public Component {
    COMPONENT(AccountLevelBonusInfoGroup, Component)

    void SetData();

private:
    void OnClickDetailBtn();

    Ref<Label> labelPartyLv, labelRebornExpTitle, labelRebornExp, labelShopWeaponBonusTitle, labelShopWeaponBonus;
    Ref<Label> labelUpgradeMaxTitle, labelUpgradeMax;
    Ref<Node> buttonDetail;
};
