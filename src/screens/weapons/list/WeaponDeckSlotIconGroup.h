#pragma once

#include "core/enums/DECK_SLOT.h"
#include "engine/scene/Node.h"

// Marks that tell in which saved decks a weapon is.
class WeaponDeckSlotIconGroup : public Component {
    COMPONENT(WeaponDeckSlotIconGroup, Component)

    void SetData(int weaponIdx);
    static bool IsDeck(App::Enum::DECK_SLOT deck_slot, int weaponIdx);

private:
    std::vector<Ref<Node>> icons;  // in the order of DECK_SLOT
};
