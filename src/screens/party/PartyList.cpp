/*
 * Fills a row of slots from a party that somebody else owns. Refresh turns the party into one list
 * of indices, by one of three rules, and hands it to the slots from the left; Init also decides
 * how many slots show and passes on the owner's callbacks.
 */
#include "screens/party/PartyList.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Grid.h"
#include "model/user/User.h"
#include "ui/views/Data.h"

DESCRIBE(PartyList) {
    FIELD(slots);
    OPTIONAL_FIELD(slotGrid, labelCapacity);
}

void PartyList::Init(const std::vector<int>& join_list, bool is_sorted, PartyListSlot::IsSelectItem is_select_item,
                     PartyListSlot::EditPartyList remove_party_list, int slot_num, bool isNoTouch) {
    if (slot_num > 0) {
        for (int i = 0; i < std::ssize(slots); ++i) slots[i]->GetNode()->SetActive(i < slot_num);
        if (slotGrid) slotGrid->Reposition();
    }
    Refresh(join_list, is_sorted, false);
    for (const Ref<PartyListSlot>& slot : slots) {
        slot->isNoTouch = isNoTouch;
        slot->isSelectItem = is_select_item;
        slot->RemovePartyList = remove_party_list;
    }
}

void PartyList::Refresh(const std::vector<int>& join_list, bool is_sorted, bool is_focused_system) {
    std::vector<int> shown = join_list;
    // The order comes from the inventory reversed, and the party only filters it: with an
    // inventory of 9, 4, 7 and a party of 9, 7 the row shows 7, 9.
    if (is_sorted) {
        shown = Global::UI::Data().SortedCharInven();
        std::ranges::reverse(shown);
        std::erase_if(shown, [&](int idx) { return std::ranges::count(join_list, idx) == 0; });
    } else if (!is_focused_system) {
        std::erase_if(shown, [](int idx) { return !Global::Data::User().CharacterInven().Contains(idx); });
    }
    // Fits the list to the row. The padding is 0, which SetSlot takes as empty: 7, 3 in five slots
    // becomes 7, 3, 0, 0, 0, so members left from an earlier drawing go. A focused list is not
    // padded, and slots beyond its end stay as they are.
    if (is_sorted || !is_focused_system) shown.resize(slots.size());

    for (size_t i = 0; i < std::min(slots.size(), shown.size()); ++i) slots[i]->SetSlot(shown[i]);
    // Comes last, as it fills only helper slots that have no member yet.
    for (const Ref<PartyListSlot>& slot : slots) slot->SetHelper();
}

void PartyList::SetFocus(int idx) {
    for (const Ref<PartyListSlot>& slot : slots) slot->SetFocus(slot->SlotIndex() == idx);
}

void PartyList::SetEmptyList() {
    for (const Ref<PartyListSlot>& slot : slots) slot->SetEmpty();
}

void PartyList::SetLabel(const std::string& head) {
    const auto taken = std::ranges::count_if(slots, [](const auto& slot) { return !slot->IsEmpty(); });
    labelCapacity->SetText(Text::Format("{0}[00FF40]{1}/{2}[-]", head, taken, slots.size()));
}
