/*
 * Registers the two page base classes, which bind no fields themselves.
 */
#include "screens/heroes/HeroPages.h"

DESCRIBE(HeroPage) {}
DESCRIBE(PetWeaponPage) {}
