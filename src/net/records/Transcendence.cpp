#include "net/records/Transcendence.h"

namespace App::Net {

void Transcendence::Set(const Transcendence& other) {
    date = other.date;
    reset = other.reset;
    refresh = other.refresh;
    items = other.items;
}

}  // namespace App::Net
