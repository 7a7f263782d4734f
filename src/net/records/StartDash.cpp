#include "net/records/StartDash.h"

namespace App::Net {

FIELDS_OF(StartDash, step);

}  // namespace App::Net
