#include "net/operations/AccountState.h"

#include "core/settings/CInfo.h"

namespace App::Net {

AccountGet::Req::Req() : ReqBase(Api), ADID(Global::Info().ADID) {}

}  // namespace App::Net
