#include "net/operations/Session.h"

#include "core/settings/Settings.h"

namespace App::Net {

ClientLogin::Req::Req()
    : ReqBase(Api, IGNORE_QUEUE), accessKey(Global::Settings().accessKey), secretKey(Global::Settings().secretKey) {}

}  // namespace App::Net
