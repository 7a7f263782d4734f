#include "engine/base/Event.h"

EventToken EventToken::Next() {
    static uint64_t last = 0;
    return {++last};
}
