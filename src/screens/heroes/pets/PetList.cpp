/*
 * Lays out the places for one hero's pets and carries out what their items report. Refresh builds
 * the row from the user's pets and the number of opened places: first the pets, then free places,
 * then one that can be bought, then those that must wait. Selecting and equipping change only
 * marks on the items, while unlocking asks the server and builds the row anew from the answer.
 */
#include "screens/heroes/pets/PetList.h"

#include "engine/widgets/ScrollView.h"
#include "model/rules/Purchases.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/Pets.h"
#include "tables/Tables.h"
#include "tables/rows/CPet_Inven.h"
#include "ui/widgets/Rows.h"

DESCRIBE(PetList) {
    FIELD(scrollView, grid, item);
}

using App::Enum::ASSET;
using App::Net::PetSlotUnlock;
using Global::Data::User;

namespace {

int DefaultSlots() {
    return Table::ConstInt("DefaultPetSlotCount");
}

}  // namespace

// Takes the highest count in the table, not the number of its rows; an empty table gives 0.
int PetList::MaxUnlockSlotCount() {
    int last = 0;
    for (const auto [count, row] : Table::Reader().Pet_Inven) last = std::max(last, count);
    return last;
}

int PetList::TotalSlotCount() {
    return DefaultSlots() + MaxUnlockSlotCount();
}

void PetList::Init(int charIdx) {
    characterIndex = charIdx;
    scrollView->ResetPosition();
    Refresh(-1);
}

void PetList::Refresh(int selected) {
    std::vector<int64_t> pets;
    for (const auto& [id, pet] : User().PetInven())
        if (pet->preferredDealer == characterIndex) pets.push_back(pet->petId);

    const Ref<App::Data::PC> hero = User().FindPC(characterIndex);
    const int opened = hero ? hero->character->petSlotUnlockCount : 0;
    // A hero with more pets than opened places still gets a place for each of them.
    const int usable = std::max(DefaultSlots() + opened, static_cast<int>(pets.size()));
    const int locked = std::max(MaxUnlockSlotCount() - opened, 0);

    items = Rows<PetItem>(grid, item, usable + locked);
    // With 1 default place, 2 opened of 5 and 2 pets, usable is 3 and locked is 3: items 0 and 1
    // hold pets, 2 is free, 3 is for sale at the price of row 3, and 4 and 5 are in reserve. Once
    // all are opened, locked is 0 and no further row is asked for.
    for (int i = 0; i < std::ssize(items); ++i) {
        if (i < std::ssize(pets))
            items[i]->InitForPet(*this, pets[i]);
        else if (i < usable)
            items[i]->InitForEmpty(*this);
        else if (i == usable)
            items[i]->InitForLock(*this, Table::Reader().Pet_Inven[opened + 1].OpenDiamondCost());
        else
            items[i]->InitForReserve(*this);
    }
    // An index outside the row, such as -1, leaves nothing selected.
    selectedItem = selected >= 0 && selected < std::ssize(items) ? items[selected] : nullptr;
    if (selectedItem) selectedItem->SetSelected(true);
}

int PetList::SelectedPetItemIndex() const {
    const auto found = std::ranges::find(items, selectedItem);
    return selectedItem && found != items.end() ? static_cast<int>(found - items.begin()) : -1;
}

void PetList::OnSelectPetItem(PetItem& chosen) {
    // The old mark goes first; the other way round, a second click on the same item would take its
    // mark away.
    if (selectedItem) selectedItem->SetSelected(false);
    selectedItem = Ref(&chosen);
    chosen.SetSelected(true);
}

void PetList::OnEquipPetItem(PetItem& chosen) {
    User().FindPC(characterIndex)->EquipPet(chosen.PetId(), true);
    // Places without a pet have id 0 and are skipped. The marks are changed in place, without
    // Refresh, so the selection stays.
    for (const Ref<PetItem>& other : items)
        if (other->PetId() != 0) other->SetEquipped(other.Get() == &chosen);
}

void PetList::OnUnlockSlot(int cost) {
    if (!User().Assets()[ASSET::DIAMOND]->CheckCost(cost)) return;
    // The hero's index is copied, so the new place is recorded for the right hero even when the
    // page is gone. TakePetSlot runs before Refresh, which counts the opened places again; the
    // selection is carried over as an index because Refresh fills the items anew.
    const auto take = [self = Lease(this), idx = characterIndex](const PetSlotUnlock::Ack& ack) {
        App::Data::TakePetSlot(idx, ack);
        if (self) self->Refresh(self->SelectedPetItemIndex());
    };
    Ask<PetSlotUnlock>(Make<PetSlotUnlock::Req>(characterIndex), take, {.covered = true});
}
