/*
 * Registers and copies rage gauges.
 */
#include "net/records/Rage.h"

namespace App::Net {

FIELDS_OF(Rage, count, last, time);
FIELDS_OF(DungeonRage, backup);

void Rage::Set(const Rage& other) {
    count = other.count;
    last = other.last;
    time = other.time;
}

void DungeonRage::Set(const DungeonRage& other) {
    Rage::Set(other);
    if (!backup) backup = Make<Rage>();
    // Copies the values, so the two gauges never share a backup; a missing one becomes a default
    // gauge.
    backup->Set(other.backup ? *other.backup : Rage());
}

}  // namespace App::Net
