#include "net/operations/PvPMatches.h"

#include "core/codec/Base64.h"

namespace App::Net {

PvPGameStart::Req::Req(int64_t uid) : ReqBase(Api), next(Base64::Encode(std::to_string(uid))) {}

}  // namespace App::Net
