#pragma once

#include "ui/widgets/SlotReel.h"

class Sprite;

// A reel of the capsule machine, with weapons on its strips.
class SlotMachineWeapon : public SlotReel {
    COMPONENT(SlotMachineWeapon, SlotReel)

    // A strip of pictures. Both its ends repeat the other one, so that it wraps unseen.
    struct ItemGroup {
        RECORD(ItemGroup)
        void SetMainImage(int weapon) const;
        void SetImages(int weapon, const std::vector<int>& fillers) const;

        Ref<Sprite> firstIcon, lastIcon;
        std::vector<Ref<Sprite>> icons;  // the result first
    };

    // At rest; 0 is a question mark.
    void SetSlotNum(int weapon);
    // Turns past some of these, and stops at the weapon that was set.
    void PlaySlot(std::vector<int> itemList);

private:
    std::vector<ItemGroup> itemGroups;  // the strip with the result, and the two that chase each other
    int mainIdx = 0;
};
