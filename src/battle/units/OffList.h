#pragma once

#include "engine/scene/Routine.h"

namespace App::Unit {

// Steps a routine now and then once a frame, outside the battle's list of controls: also while the mode steps nobody.
// It ends with the present life of its subject, so it may be one of the subject's methods. Answers the routine.
Routine RunOffList(Lease<Object> subject, Routine routine);

}  // namespace App::Unit
