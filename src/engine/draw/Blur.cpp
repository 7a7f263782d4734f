/*
 * Describes the blur's one setting, the seconds between two blurred pictures.
 */
#include "engine/draw/Blur.h"

DESCRIBE(Blur) {
    FIELD(every);
}
