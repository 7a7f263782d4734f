#pragma once

#include <optional>
#include <string>

#include "net/protocol/ReqBase.h"
#include "net/protocol/Result.h"
#include "net/protocol/StringMap.h"

namespace App::Net {

// The envelope of every reply and push. A push has a `tid` below 1.
class AckBase : public ReqBase {
public:
    std::string result;
    std::optional<StringMap<int>> _achieve;  // achievement id -> its new progress
    HAS_FIELDS;
    HAS_HEIRS(AckBase);
};

}  // namespace App::Net
