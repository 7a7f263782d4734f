#include "screens/heroes/pets/PetItem.h"

#include "engine/base/Text.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Looks.h"
#include "engine/widgets/Progress.h"
#include "model/user/User.h"
#include "screens/heroes/pets/PetList.h"
#include "screens/heroes/pets/PetUtil.h"
#include "ui/views/Data.h"

DESCRIBE(PetItem) {
    FIELD(existState, equipGroup, unequipGroup, buttonEquip, buttonUnlock, selectedMark, background, gradeIcon);
    FIELD(icon, labelLevel, labelFood, labelCost, levelBar);
    CLICK(existState, ClickSelect);
    CLICK(buttonEquip, ClickEquip);
    CLICK(buttonUnlock, ClickUnlock);
}

using App::Enum::ASSET;
using Global::Data::User;

void PetItem::Enter(PetList& owner, const char* state) {
    list = Lease(&owner);
    petId = 0;
    GetNode()->Get<Looks>()->Show(state);
    SetSelected(false);
}

void PetItem::InitForPet(PetList& owner, int64_t pet) {
    Enter(owner, "existState");
    petId = pet;
    const auto record = User().PetInven()[pet];
    background->tint = Global::UI::Data().GradeInfo().At(PetUtil::GetGrade(pet)).icon;
    gradeIcon->SetSpriteName(PetUtil::GetGradeIconName(pet));
    PetUtil::SetPetIcon(pet, *icon);
    labelLevel->SetText(Text::Format("Lv.{0}", record->level.ToInt()));

    const BigInteger food = User().Assets()[ASSET::PET_FOOD]->Value();
    const int cost = PetUtil::IsMaxLevel(pet) ? 0 : PetUtil::GetLevelUpCost(pet);
    levelBar->SetValue(cost == 0 ? 1 : food.ToFloat() / static_cast<float>(cost));
    labelFood->SetText(cost == 0 ? "" : Text::Format("{0}/{1}", food.ToDisplay(), BigInteger(cost).ToDisplay()));
    SetEquipped(record->equip);
}

void PetItem::InitForEmpty(PetList& owner) {
    Enter(owner, "emptyState");
}

void PetItem::InitForReserve(PetList& owner) {
    Enter(owner, "reserveState");
}

void PetItem::InitForLock(PetList& owner, int cost) {
    Enter(owner, "lockState");
    unlockCost = cost;
    labelCost->SetText(Text::Of(cost));
    buttonUnlock->Get<Button>()->SetEnabled(User().Assets()[ASSET::DIAMOND]->CheckCost(cost));
}

void PetItem::SetEquipped(bool on) {
    equipGroup->SetActive(!on);
    unequipGroup->SetActive(on);
}

// The selected one lies over its neighbours.
void PetItem::SetSelected(bool on) {
    selectedMark->SetActive(on);
    GetNode()->depth = on ? 2 : 1;
}

void PetItem::ClickSelect() {
    if (list) list->OnSelectPetItem(*this);
}

void PetItem::ClickEquip() {
    if (list) list->OnEquipPetItem(*this);
}

void PetItem::ClickUnlock() {
    if (list) list->OnUnlockSlot(unlockCost);
}
