/*
 * Registers the colour that replaces FighterCard's gold behind a charged tower fighter.
 */
#include "screens/lobbies/CKCharItem.h"

DESCRIBE(CKCharItem) {
    FIELD(ActiveColor);
}
