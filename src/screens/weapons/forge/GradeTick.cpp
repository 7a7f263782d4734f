/*
 * Greys a grade that cannot be ticked, and takes away a tick that it still has.
 */
#include "screens/weapons/forge/GradeTick.h"

#include "engine/draw/Sprite.h"

DESCRIBE(GradeTick) {
    FIELD(realGrade, iconGrade, iconCheck);
}

void GradeTick::SetOffered(bool offered) {
    constexpr Color IN_FULL{1, 1, 1, 1}, GREY{0.5f, 0.5f, 0.5f, 1};
    isOffered = offered;
    iconGrade->tint = offered ? IN_FULL : GREY;
    if (!offered) iconCheck->SetActive(false);
}
