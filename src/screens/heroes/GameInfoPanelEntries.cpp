// What other screens tell the hero screen while it is open below them.
#include "core/enums/BATTLE_PET.h"
#include "core/enums/WEAPON_GRADE.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "model/user/User.h"
#include "screens/heroes/CharIcon.h"
#include "screens/heroes/CharInfo.h"
#include "screens/heroes/GameInfoPanel.h"
#include "screens/heroes/HeroPages.h"
#include "screens/weapons/list/WeaponInfo.h"
#include "screens/weapons/list/WeaponList.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "ui/helpers/Alarms.h"
#include "ui/helpers/MythicWeaponUtil.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/ButtonAnimationControl.h"

// A hero who has just joined may be the one that is shown.
void GameInfoPanel::RefrashIcon() {
    // The faces are renewed even while the screen is not shown. Tabs and hero can wait, since the
    // next opening draws them through Show.
    charIcon->RefrashIcon();
    if (!IsShown()) return;
    ShowTabs();
    ShowHero();
}

void GameInfoPanel::Refresh(int charIdx, bool) {
    // Show draws everything for the new unit, dots included, so nothing is left to do after it.
    if (charIdx != nowIdx) return Show(curPanelType, charIdx);
    ShowHero();
    SetSkillTabNotified();
}

void GameInfoPanel::RefreshCostume() {
    RefrashIcon();
    // RefrashIcon has dealt with the faces and the hero; only the wardrobe itself is missing, and
    // only if it is the open page.
    if (curPanelType == Page::COSTUME) ShowRightPage();
}

void GameInfoPanel::ShowCostumeInfo(int costume_idx) {
    // Nothing is stored, so this lasts until the next ShowHero, which goes back to the costume
    // that is worn.
    charInfo->Init(curPanelType, nowIdx, costume_idx);
}

void GameInfoPanel::UnselectWeapon(int) {
    if (IsWeaponPage()) weaponList->UnselectWeapon();
}

void GameInfoPanel::SelectPetWeapon(int weaponIdx) {
    if (curPanelType == Page::BATTLE_PET_WEAPON) petWeaponList->SelectWeapon(weaponIdx);
}

void GameInfoPanel::SetWeaponInfo(int weaponIdx, bool isHoly, bool isHelper) {
    weaponInfo->Init(nowIdx, weaponIdx, isHoly, isHelper);
}

// The marks, the card and the stats follow, when it is one of the shown unit's.
void GameInfoPanel::EquipWeapon(int weaponIdx) {
    const TBL::Data::CArms row = Table::Reader().Arms[weaponIdx];
    // Weapons of another unit type change nothing that is on view.
    if (row.Type() != WeaponList::UnitTypeOf(nowIdx)) return;
    // The lists come before the check of the wearer, because their marks change even when another
    // pet has taken the part.
    if (curPanelType == Page::BATTLE_PET_WEAPON) petWeaponList->EqiupWeapon(weaponIdx);
    if (IsWeaponPage()) weaponList->EqiupWeapon();
    int wearer = 0;
    const bool isPart = row.Type() == App::Enum::BATTLE_PET::UNIT_TYPE;
    // All pets' parts share one type, so the type alone does not tell whose part it is. With pet 1
    // shown and the part put on pet 2, the list is renewed and the card is left alone. The same
    // holds for a part that nobody wears.
    if (isPart && !(Global::UI::Data().IsEquipedBattlePetWeapon(weaponIdx, wearer) && wearer == nowIdx)) return;
    const bool isHoly = row.Grade() == App::Enum::WEAPON_GRADE::Holy;
    // Only the card in front is renewed: the weapon if it is visible, otherwise the hero's
    // numbers.
    if (weaponInfo->GetNode()->IsActive())
        weaponInfo->Init(nowIdx, weaponIdx, isHoly, false);
    else
        charInfo->SetStatsInfo();
}

void GameInfoPanel::RefrashWeapon(int weaponIdx, bool isForce) {
    // All three are told, whichever page is open, so a hidden list is not left with old values.
    weaponInfo->Refresh(weaponIdx, isForce);
    weaponList->RefreshWeapon(weaponIdx, isForce);
    petWeaponList->Refresh(weaponIdx, isForce);
    SetSkillTabNotified();
}

void GameInfoPanel::RefreshPetWeapon() {
    petWeaponList->AllRefresh();
}

void GameInfoPanel::RefreshWeaponInfo() {
    weaponInfo->RefreshIcon();
}

void GameInfoPanel::RefreshWeaponTransAlarm() {
    // One answer drives both the group and the button. SetSkillTabNotified asks again for itself,
    // since the weapon tab's dot depends on it too.
    const bool isDue = Util::CheckWeaponTransAlarm();
    transAlarmGrp->SetActive(isDue);
    using enum ButtonAnimationControl::ButtonAnimationState;
    buttonTrans->Get<ButtonAnimationControl>()->SetAnimationState(isDue ? NOTIFIED : NORMAL);
    SetCostumeTabNotified();
    SetSkillTabNotified();
}

int GameInfoPanel::GetPrevNextWeaponIdx(int weaponIdx, bool isPrev) {
    const auto row = Table::Reader().Arms.Find(weaponIdx);
    // Find is used so that an unknown index can be answered with 0; a pet's list answers -1 at its
    // ends, so the two cases differ.
    if (!row) return 0;
    const bool isPart = row.Type() == App::Enum::BATTLE_PET::UNIT_TYPE;
    return isPart ? petWeaponList->GetPrevNextIdx(weaponIdx, isPrev) : weaponList->GetPrevNextIdx(weaponIdx, isPrev);
}

void GameInfoPanel::CharInfoUpdateAsset() {
    charInfo->UpdateAsset();
}

void GameInfoPanel::UpdateDustInfo() {
    // Dust belongs to a unit, so the amount and icon change with nowIdx; when the purse is hidden
    // the work is skipped.
    if (!dustCostGrp->IsActive()) return;
    labelDust->SetText(BigInteger(Global::Data::User().GetDustAmount(nowIdx)).ToDisplay(false));
    iconDust->SetSpriteName(MythicWeaponUtil::DustIcon(nowIdx));
}

void GameInfoPanel::AllPetUnSelectItem() {
    petWeaponList->UnselectAll();
}
