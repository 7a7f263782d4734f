/*
 * Fills the lower end of a weapon card from a WeaponLook built for the stored weapon: costs,
 * copies, the progress bar and the button groups that fit its enhance state. Init keeps the two
 * indexes and calls SetData, which reads them again on each call, so a redraw needs no arguments.
 * The clicks use the same indexes to open the upgrade panel or the panel that buys a single copy.
 */
#include "screens/weapons/list/WeaponInfoEnchantButtonGroup.h"

#include "core/enums/BATTLE_PET.h"
#include "core/numbers/BigInteger.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Progress.h"
#include "screens/weapons/upgrade/SingleWeaponBuyPanel.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsShop.h"
#include "ui/helpers/Alarms.h"
#include "ui/helpers/Icons.h"
#include "ui/panels/Panel.h"
#include "ui/views/WeaponLook.h"
#include "ui/widgets/ButtonAnimationControl.h"

DESCRIBE(WeaponInfoEnchantButtonGroup) {
    FIELD(lackButtonGroup, enchantButtonGroup, buyButtonGroup, maxLevelButtonGroup, fullUpgradeButtonGroup);
    FIELD(buttonEnchant, buttonBuyWeapon, buttonBuyOne, upIconObj, fullProgressObj, lackProgressBar, labelProgress);
    FIELD(labelFullProgress, labelLack, labelCost, labelEnchantCost, iconStoneLack, iconStoneEnchant);
    CLICK(buttonEnchant, OpenUpgrade);
    CLICK(buttonBuyWeapon, OpenUpgrade);
    CLICK(buttonBuyOne, OnClickWeaponBuyBtn);
}

using enum App::Enum::UI_PANEL;

void WeaponInfoEnchantButtonGroup::Init(int idx, int charIdx) {
    weaponIndex = idx;
    characterIndex = charIdx;
    SetData();
}

void WeaponInfoEnchantButtonGroup::SetData() {
    using App::Enum::ASSET;
    using App::Enum::WeaponEnhanceState;
    // The index starts at -1, so a SetData before the first Init changes nothing.
    if (weaponIndex < 0) return;
    const App::UI::WeaponLook look(weaponIndex, App::UI::WeaponPlace::CARD);

    const bool isPart = Table::Reader().Arms[weaponIndex].Type() == App::Enum::BATTLE_PET::UNIT_TYPE;
    const std::string stone = Util::GetAssetTypeCommonIconName(isPart ? ASSET::CAVE_STONE : ASSET::STONE);
    iconStoneLack->SetSpriteName(stone);
    iconStoneEnchant->SetSpriteName(stone);
    const std::string cost = BigInteger(look.cost).ToDisplay(false, true);
    labelCost->SetText(cost);
    labelEnchantCost->SetText(cost);

    const bool atCap = look.state == WeaponEnhanceState::MaxLevel;
    const bool ready = look.state == WeaponEnhanceState::Enable;
    lackButtonGroup->SetActive(look.showsLack);
    labelLack->SetKey(look.lack);
    const bool isOnSale = look.state == WeaponEnhanceState::LackOfWeaponAndSale;
    enchantButtonGroup->SetActive(ready);
    buyButtonGroup->SetActive(isOnSale);
    buttonBuyOne->SetActive(isOnSale);
    // A weapon at MaxLevel that is not finished gets maxLevelButtonGroup; once isFinished is set,
    // fullUpgradeButtonGroup takes its place.
    maxLevelButtonGroup->SetActive(atCap && !look.isFinished);
    fullUpgradeButtonGroup->SetActive(look.isFinished);

    // At the cap the plain count replaces the bar, below it the bar shows; both are filled either
    // way.
    fullProgressObj->SetActive(atCap);
    labelFullProgress->SetText(Text::Of(look.count));
    lackProgressBar->GetNode()->SetActive(!atCap);
    lackProgressBar->SetValue(look.bar);
    labelProgress->SetText(look.progress);
    upIconObj->SetActive(look.isRipe);

    using enum ButtonAnimationControl::ButtonAnimationState;
    // The animation control is optional on this group. NORMAL is set outright so that a button lit
    // for an earlier weapon stops when this one is not ready.
    if (const auto shine = enchantButtonGroup->Get<ButtonAnimationControl>())
        shine->SetAnimationState(ready ? NOTIFIED : NORMAL);
}

void WeaponInfoEnchantButtonGroup::OpenUpgrade() {
    Global::UI::Panel().ShowPanel(WeaponUpPanel::Opening{.weapon = weaponIndex, .wearer = characterIndex});
}

// Sells one copy without leaving the list.
void WeaponInfoEnchantButtonGroup::OnClickWeaponBuyBtn() {
    // Nothing opens when there is no offer or its index is 0.
    if (const auto offer = Util::GetWeaponBuyInfo(weaponIndex); offer && offer.Index() != 0)
        Global::UI::Panel().ShowPanel(SingleWeaponBuyPanel::Opening{offer});
}
