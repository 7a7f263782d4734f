/*
 * Names the four public flags of ObjectOption as its fields.
 */
#include "battle/show/ObjectOption.h"

DESCRIBE(ObjectOption) {
    FIELD(RotationY, ScaleX, Particle, FacesLeft);
}
