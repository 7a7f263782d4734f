/*
 * Gives a duel's fighter the icon of its character, alive or dead.
 */
#include "screens/lobbies/PvPCharItem.h"

#include "tables/texts/Portraits.h"
#include "ui/views/Unit.h"

DESCRIBE(PvPCharItem) {}

std::string PvPCharItem::IconOf(bool isDead) const {
    return Util::GetCharacterIconOnly(unit->idx, isDead);
}
