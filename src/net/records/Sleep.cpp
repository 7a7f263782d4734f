#include "net/records/Sleep.h"

namespace App::Net {

void Sleep::Set(const Sleep& other) {
    state = other.state;
    begin = other.begin;
    mapID = other.mapID;
    useTime = other.useTime;
}

}  // namespace App::Net
