#pragma once

#include "engine/base/Service.h"
#include "net/records/JumpReward.h"

namespace Global::Data {

// What the last absence earned.
inline App::Net::OffRewards& OffRewards() {
    return Service<App::Net::OffRewards>();
}

}  // namespace Global::Data
