#pragma once

#include "ui/widgets/SlotReel.h"

class Sprite;

// A reel with the numbers 1 to 5.
class SlotMachineItem : public SlotReel {
    COMPONENT(SlotMachineItem, SlotReel)

    void SetColor(int idx);  // of the first reel, the second, the third
    void SetSlotNum(int number) { Rest(number); }
    void PlaySlot() { Spin(); }  // and stops on `stopPos`

private:
    std::vector<Ref<Sprite>> symbols;
};
