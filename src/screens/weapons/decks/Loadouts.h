#pragma once

#include <string>

#include "core/enums/DECK_SLOT.h"
#include "engine/base/Event.h"

// The saved decks, as the deck screen and the selector use them.
namespace Loadouts {

using App::Enum::DECK_SLOT;

// In the order in which they are listed.
DECK_SLOT SlotAt(size_t place);
// The player's own three, which have a name and are filled one after the other. The others belong to a place.
constexpr bool IsOwn(DECK_SLOT slot) {
    return slot <= DECK_SLOT::THIRD;
}
// Empty without one.
std::string NameOf(DECK_SLOT slot);
bool CanPutOn(DECK_SLOT slot);

// Everybody wears what the deck says. What no longer fits is left out, and the player reads its name.
void PutOn(DECK_SLOT slot);

// What everybody wears now; the deck keeps its name.
void Save(DECK_SLOT slot, const Action& saved);
void Rename(DECK_SLOT slot, const std::string& name, const Action& saved);

}  // namespace Loadouts
