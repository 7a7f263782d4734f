/*
 * Registers the draw state and copies another state over it, replacing the whole list of offered
 * weapons.
 */
#include "net/records/Transcendence.h"

namespace App::Net {

FIELDS_OF(Transcendence, date, reset, refresh, items);

void Transcendence::Set(const Transcendence& other) {
    date = other.date;
    reset = other.reset;
    refresh = other.refresh;
    items = other.items;
}

}  // namespace App::Net
