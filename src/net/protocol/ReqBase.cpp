#include "net/protocol/ReqBase.h"

namespace App::Net {

FIELDS_OF(ReqBase, tid, api, film);

}  // namespace App::Net
