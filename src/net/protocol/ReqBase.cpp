#include "net/protocol/ReqBase.h"

namespace App::Net {

FIELDS_OF(ReqBase, tid, api);

}  // namespace App::Net
