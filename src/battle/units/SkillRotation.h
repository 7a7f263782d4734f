#pragma once

#include <cstddef>

#include "engine/base/Ref.h"

namespace App::Data {
class CActive;
}

namespace App::Unit {

// Where a unit stands in the order of its skills.
struct SkillRotation {
    size_t place = 0;
    bool found = false;  // in this pass
    bool ended = false;  // a whole pass found nothing: it gives `last` for good
    Lease<Data::CActive> last;
};

}  // namespace App::Unit
