#pragma once

#include "screens/heroes/HeroPages.h"
#include "screens/heroes/pets/PetItem.h"

class ScrollView;

// The pets that walk beside a hero, and the places that are still to be opened for more.
class PetList : public HeroPage {
    COMPONENT(PetList, HeroPage)

    void Init(int charIdx) override;
    void Refresh(int selected);  // the place that is selected then, or -1
    int SelectedPetItemIndex() const;

    static int MaxUnlockSlotCount();
    static int TotalSlotCount();

    // From the items.
    void OnSelectPetItem(PetItem& item);
    void OnEquipPetItem(PetItem& item);
    void OnUnlockSlot(int cost);

private:
    Ref<ScrollView> scrollView;
    Ref<Node> grid;
    Template item;
    std::vector<Ref<PetItem>> items;
    Ref<PetItem> selectedItem;
    int characterIndex = 0;
};
