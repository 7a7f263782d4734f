#pragma once

#include "screens/party/PartyListSlot.h"

class Grid;

// The row of slots above every party editor. The editor owns the party, and tells the row what to show.
class PartyList : public Component {
    COMPONENT(PartyList, Component)

    // Draws the row packed. With a slot_num above 0 only so many slots show.
    void Init(const std::vector<int>& join_list, bool is_sorted, PartyListSlot::IsSelectItem is_select_item,
              PartyListSlot::EditPartyList remove_party_list, int slot_num, bool isNoTouch);
    // Sorted: in the order of the road. Focused: entry i in slot i, 0 for none. Otherwise the owned members, packed.
    void Refresh(const std::vector<int>& join_list, bool is_sorted, bool is_focused_system);
    void SetFocus(int idx);  // 0: none
    void SetEmptyList();
    void SetLabel(const std::string& head);

    std::vector<Ref<PartyListSlot>> slots;

private:
    Ref<Grid> slotGrid;
    Ref<Label> labelCapacity;
};
