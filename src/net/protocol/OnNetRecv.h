#pragma once

#include <string>

#include "engine/base/Event.h"
#include "net/protocol/ReqBase.h"

namespace App::Net {

// Hears how a request ended: (result, the whole reply as JSON, the request). The reply is empty when the client made
// the result itself. The handler decodes it: NJson::Decode<OpenBox::Ack>(reply).
using OnNetRecv = Handler<const std::string&, const std::string&, const Ref<ReqBase>&>;

}  // namespace App::Net
