/*
 * Runs one weapon row: Init stores unit, weapon and part, draws the tile and marks it if worn; a
 * tap on an owned weapon then raises the row and lays its buttons over it. DrawWeapon sets the
 * kind flags that EquippedIdx and the buttons rely on, so it has to come before them. The equip
 * and change clicks write to the unit's data and end in FinishEquip, which tells the panels and
 * lowers the row. SetBoxOpenInfo is a separate path that draws a prize without a wearer.
 */
#include "screens/weapons/list/WeaponItem.h"

#include "core/enums/BATTLE_PET.h"
#include "core/enums/WEAPON_GRADE.h"
#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Arranger.h"
#include "model/rules/WeaponUtil.h"
#include "model/user/User.h"
#include "screens/weapons/list/WeaponTile.h"
#include "screens/weapons/upgrade/WeaponUpPanel.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/views/WeaponLook.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(WeaponItem) {
    FIELD(tile, sprWemb, wembBG, goActiveEffect, goBasicItem, buttonGrid, oneButtonBgGroup, twoButtonBgGroup);
    FIELD(buttonDetail, buttonEquip, buttonUnEquip, buttonChange);
    FIELD(mainRateGrp, labelmainRate, subRateGrp, labelsubRate);
    CLICK(buttonDetail, ClickDetailWeapon);
    CLICK(buttonEquip, ClickEquipWeaponBtn);
    CLICK(buttonChange, ClickChangeWeaponBtn);
}

namespace {

using enum App::Enum::UI_PANEL;
using App::UI::WeaponLook;
using Global::Data::User;

}  // namespace

void WeaponItem::Init(int unit, int weapon, const Ref<ZYUIWrapContent>& wrap, int part) {
    charIdx = unit;
    weaponIdx = weapon;
    efwrap = wrap;
    partsIdx = part;
    GetNode()->SetActive(true);
    mainRateGrp->SetActive(false);
    subRateGrp->SetActive(false);
    DrawWeapon();
    SetMarkEquip();
}

void WeaponItem::DrawWeapon() {
    const WeaponLook look(weaponIdx, App::UI::WeaponPlace::LIST);
    isHoly = look.icon == WeaponLook::Icon::HOLY;
    isHelper = look.icon == WeaponLook::Icon::TREASURE;
    isBattlepet = Table::Reader().Arms[weaponIdx].Type() == App::Enum::BATTLE_PET::UNIT_TYPE;
    tile->Show(look, !look.owned);
}

void WeaponItem::RefreshWeapon(int weapon) {
    if (weapon != weaponIdx) return;
    DrawWeapon();
    SetMarkEquip();
}

// What the listed unit wears in this list's place; for a part, the weapon itself once any battle pet wears it.
int WeaponItem::EquippedIdx() const {
    // Giving back weaponIdx itself, or 0, lets callers test for worn with the same comparison as
    // for a hero's weapon.
    if (isBattlepet) return Global::UI::Data().IsEquipedBattlePetWeapon(weaponIdx) ? weaponIdx : 0;
    const Ref<App::Data::PC> owner = Global::UI::Data().Unit()[charIdx]->Base();
    if (!owner) return 0;
    return isHoly ? owner->HolyWeapon() : owner->Weapon();
}

void WeaponItem::SetMarkEquip() {
    const bool worn = EquippedIdx() == weaponIdx;
    tile->ShowWorn(worn);
    sprWemb->GetNode()->SetActive(worn && isBattlepet);
    wembBG->GetNode()->SetActive(worn && isBattlepet);
    if (!worn || !isBattlepet) return;

    App::UI::Data& data = Global::UI::Data();
    int wearer = 0;
    // This form of the call also fills in which pet wears the part, and the mark's sprite depends
    // on that pet.
    data.IsEquipedBattlePetWeapon(weaponIdx, wearer);
    sprWemb->SetSpriteName(data.WembSpriteName(wearer, weaponIdx, wembBG->tint));
}

void WeaponItem::SelectItem(const Ref<Node>&) {
    // Ownership is checked first, so a custom action does not run for a weapon missing from the
    // inventory either.
    if (!User().WeaponInven().Contains(weaponIdx)) return Core::Refuse(Util::UIText("UI_WEAPON_NOT_FOUND_TEXT"));
    if (itemSelectAction) return itemSelectAction(weaponIdx);
    if (isActive) return;

    App::UI::Panel& panels = Global::UI::Panel();
    if (isBattlepet)
        panels.SelectPetWeapon(weaponIdx);
    else
        panels.UnselectWeapon(weaponIdx);

    // The row gets a panel of its own, one above the panel around it: in a list at depth 5 it is
    // drawn at 6. UnselectItem destroys that panel again.
    const Ref<DrawPanel> around = GetNode()->GetAbove<DrawPanel>();
    const int depth = around->Depth();
    GetNode()->GetOrAdd<DrawPanel>()->SetDepth(depth + 1);
    goActiveEffect->SetActive(true);
    // Switched off and on so that it is enabled anew once the row has its own panel; it ends up
    // active whatever it was before.
    goBasicItem->SetActive(false);
    goBasicItem->SetActive(true);
    SetActionPanel();
    panels.SetWeaponInfo(weaponIdx, isHoly, isHelper);
    isActive = true;
}

void WeaponItem::UnselectItem() {
    if (const auto raised = GetNode()->Get<DrawPanel>()) raised->Destroy();
    goActiveEffect->SetActive(false);
    isActive = false;
}

void WeaponItem::SetActionPanel() {
    if (efwrap)
        if (const int index = efwrap->GetIndex(GetNode()); index >= 0) efwrap->SetFocus(index);

    int wearer = 0;
    // For a part, worn means that some pet wears it, so the wearer has to be compared too. With
    // charIdx 3 and wearer 5, only buttonChange shows of the three; with wearer 3, only
    // buttonUnEquip. A treasure gets neither equip nor unequip.
    const bool onAnotherPet =
        isBattlepet && Global::UI::Data().IsEquipedBattlePetWeapon(weaponIdx, wearer) && wearer != charIdx;
    const bool isTreasure = Table::Reader().Arms[weaponIdx].RealGrade() == App::Enum::WEAPON_GRADE::Treasure;
    const bool worn = EquippedIdx() == weaponIdx;
    buttonChange->SetActive(onAnotherPet);
    buttonEquip->SetActive(!isTreasure && !worn);
    buttonUnEquip->SetActive(!isTreasure && worn && !onAnotherPet);
    oneButtonBgGroup->SetActive(isTreasure);
    twoButtonBgGroup->SetActive(!isTreasure);
    // Comes after the buttons are switched, since the layout depends on which of them show.
    buttonGrid->Reposition();
}

void WeaponItem::ClickDetailWeapon() {
    Global::UI::Panel().UnselectWeapon(weaponIdx);
    Global::UI::Panel().ShowPanel(WeaponUpPanel::Opening{.weapon = weaponIdx, .wearer = charIdx});
}

void WeaponItem::ClickEquipWeaponBtn() {
    const auto unit = Global::UI::Data().Unit()[charIdx];
    if (isHoly)
        unit->Base()->SetHolyWeapon(weaponIdx);
    else
        unit->EquipWeapon(weaponIdx);
    FinishEquip();
}

// Takes the part from the pet that wears it, which gets this pet's own in return.
void WeaponItem::ClickChangeWeaponBtn() {
    App::UI::Data& data = Global::UI::Data();
    const Ref<App::Data::BattlePet> pet = data.Unit()[charIdx]->Bpbase();
    // Read before pet->SetWeapon below puts another part in its place. Parts count from 0 here and
    // from 1 in the pet's data, so part 2 is looked up as 3.
    const int inReturn = pet->Weapon().GetOr(partsIdx + 1);
    int wearer = 0;
    if (!data.IsEquipedBattlePetWeapon(weaponIdx, wearer)) return;
    // With nothing real to hand back, the wearer just loses the part; otherwise it receives this
    // pet's old one.
    if (inReturn == 0 || WeaponUtil::IsBareWeapon(inReturn))
        data.UnSetBattlePetWeapon(weaponIdx);
    else
        data.Unit()[wearer]->Bpbase()->SetWeapon(inReturn);
    pet->SetWeapon(weaponIdx);
    FinishEquip();
}

// Lowers the row last, which clears isActive; with it still set, the next tap would be ignored.
void WeaponItem::FinishEquip() {
    Global::UI::Panel().UnselectWeapon(weaponIdx);
    Global::UI::Panel().EquipWeapon(weaponIdx);
    UnselectItem();
}

void WeaponItem::SetBoxOpenInfo(int weapon, bool isMain, std::optional<float> rate) {
    // Returns before weaponIdx is touched, so the row keeps the weapon it had.
    if (!Table::Reader().Arms.Contains(weapon)) return;
    weaponIdx = weapon;
    mainRateGrp->SetActive(rate && isMain);
    subRateGrp->SetActive(rate && !isMain);
    // Below 1 the format keeps the leading zero, so a rate of 0.25 reads 0.25%. Without a rate
    // both groups stay hidden and no text is set.
    if (rate) (isMain ? labelmainRate : labelsubRate)->SetText(Text::Of(*rate, *rate < 1 ? "0.###" : "#.###") + "%");

    tile->Show(WeaponLook(weapon, App::UI::WeaponPlace::BOX));
    tile->HideSteps();
    // A prize has no wearer, so the worn marks are put out directly instead of through
    // SetMarkEquip.
    tile->ShowWorn(false);
    sprWemb->GetNode()->SetActive(false);
    wembBG->GetNode()->SetActive(false);
}
