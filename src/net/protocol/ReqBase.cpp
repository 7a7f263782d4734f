#include "net/protocol/ReqBase.h"

namespace App::Net {

FIELDS_OF(ReqBase, tid, api, film, late);

}  // namespace App::Net
