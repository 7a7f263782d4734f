/*
 * Registers the sleep fields and copies one state over another in place, so references to the
 * object stay valid.
 */
#include "net/records/Sleep.h"

namespace App::Net {

FIELDS_OF(Sleep::Reward, b, c);
FIELDS_OF(Sleep, state, begin, mapID, useTime);

void Sleep::Set(const Sleep& other) {
    state = other.state;
    begin = other.begin;
    mapID = other.mapID;
    useTime = other.useTime;
}

}  // namespace App::Net
