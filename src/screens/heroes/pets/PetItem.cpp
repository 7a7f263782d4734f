/*
 * Draws one place in a hero's list of pets as one of four states, and passes its clicks on to the
 * PetList that owns it. The InitFor methods all go through Enter, which stores the pet and the
 * price and then sets the state; the OnEnter of that state reads them back through Owner(). The
 * item decides nothing about selecting, equipping or unlocking: the list does, and calls
 * SetSelected and SetEquipped in return.
 */
#include "screens/heroes/pets/PetItem.h"

#include "engine/base/Text.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Progress.h"
#include "model/user/User.h"
#include "screens/heroes/pets/PetList.h"
#include "screens/heroes/pets/PetUtil.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/views/Data.h"

DESCRIBE_RECORD(PetItem::PlainState) {
    FIELD(go);
}

DESCRIBE_RECORD(PetItem::LockState) {
    FIELD(go, buttonUnlock, labelCost);
}

DESCRIBE_RECORD(PetItem::ExistState) {
    FIELD(go, equipGroup, unequipGroup, buttonEquip, selectedMark, background, gradeIcon, icon, labelLevel);
    FIELD(labelFood, levelBar);
}

DESCRIBE(PetItem) {
    FIELD(reserve, lock, empty, exist);
}

using App::Enum::ASSET;
using Global::Data::User;

void PetItem::RegisterStates() {
    for (StateBase* state : std::initializer_list<StateBase*>{&reserve, &lock, &empty, &exist}) RegisterState(*state);
    // The clicks are added together with the states, once for an item, so that a second Init does
    // not make one click count twice.
    Util::Clicks(exist.go).Add(On(this, &PetItem::ClickSelect));
    Util::Clicks(exist.buttonEquip).Add(On(this, &PetItem::ClickEquip));
    Util::Clicks(lock.buttonUnlock).Add(On(this, &PetItem::ClickUnlock));
}

// petId and unlockCost must be set before SetState, because the OnEnter methods read them. A place
// without a pet gets petId 0, and so loses the pet it may have held before.
void PetItem::Enter(PetList& owner, StateBase& state, int64_t pet, int cost) {
    list = Lease(&owner);
    petId = pet;
    unlockCost = cost;
    if (states.empty()) RegisterStates();
    SetState(state);
    // An item that is used again starts unselected; the list marks the selected one after all
    // items are set up.
    SetSelected(false);
}

void PetItem::InitForPet(PetList& owner, int64_t pet) {
    Enter(owner, exist, pet);
}

void PetItem::InitForEmpty(PetList& owner) {
    Enter(owner, empty);
}

void PetItem::InitForReserve(PetList& owner) {
    Enter(owner, reserve);
}

void PetItem::InitForLock(PetList& owner, int cost) {
    Enter(owner, lock, 0, cost);
}

void PetItem::ExistState::OnEnter() {
    const int64_t pet = Owner().petId;
    const auto record = User().PetInven()[pet];
    background->tint = Global::UI::Data().GradeInfo().At(PetUtil::GetGrade(pet)).icon;
    gradeIcon->SetSpriteName(PetUtil::GetGradeIconName(pet));
    PetUtil::SetPetIcon(pet, *icon);
    labelLevel->SetText(Text::Format("Lv.{0}", record->level.ToInt()));

    const BigInteger food = User().Assets()[ASSET::PET_FOOD]->Value();
    // At the top level the cost counts as 0, which gives a full bar and no text and also keeps the
    // division away from zero. With 50 food and a cost of 200 the bar gets 0.25.
    const int cost = PetUtil::IsMaxLevel(pet) ? 0 : PetUtil::GetLevelUpCost(pet);
    levelBar->SetValue(cost == 0 ? 1 : food.ToFloat() / static_cast<float>(cost));
    labelFood->SetText(cost == 0 ? "" : Text::Format("{0}/{1}", food.ToDisplay(), BigInteger(cost).ToDisplay()));
    Owner().SetEquipped(record->equip);
}

void PetItem::LockState::OnEnter() {
    labelCost->SetText(Text::Of(Owner().unlockCost));
    // The button is set when the state is entered; PetList checks the diamonds again at the click.
    buttonUnlock->Get<Button>()->SetEnabled(User().Assets()[ASSET::DIAMOND]->CheckCost(Owner().unlockCost));
}

void PetItem::SetEquipped(bool on) {
    // The two groups are opposites: equipGroup is seen while the pet is not equipped, unequipGroup
    // while it is.
    exist.equipGroup->SetActive(!on);
    exist.unequipGroup->SetActive(on);
}

// The selected one lies over its neighbours.
void PetItem::SetSelected(bool on) {
    exist.selectedMark->SetActive(on);
    GetNode()->depth = on ? 2 : 1;
}

void PetItem::ClickSelect() {
    // The list is held by a Lease, so a click after the list is gone does nothing.
    if (list) list->OnSelectPetItem(*this);
}

void PetItem::ClickEquip() {
    if (list) list->OnEquipPetItem(*this);
}

void PetItem::ClickUnlock() {
    if (list) list->OnUnlockSlot(unlockCost);
}
