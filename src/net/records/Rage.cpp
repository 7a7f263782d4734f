#include "net/records/Rage.h"

namespace App::Net {

void Rage::Set(const Rage& other) {
    count = other.count;
    last = other.last;
    time = other.time;
}

void DungeonRage::Set(const DungeonRage& other) {
    Rage::Set(other);
    if (!backup) backup = Make<Rage>();
    backup->Set(other.backup ? *other.backup : Rage());
}

}  // namespace App::Net
