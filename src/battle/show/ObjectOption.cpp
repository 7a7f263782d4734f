#include "battle/show/ObjectOption.h"

DESCRIBE(ObjectOption) {
    FIELD(RotationY);
    FIELD(ScaleX);
    FIELD(Particle);
    FIELD(FacesLeft);
}
