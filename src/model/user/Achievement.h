#pragma once

#include "net/protocol/StringMap.h"

namespace App::Achievement {

// Stores the progress that came with a reply, and raises User::AddAchiEvt when an achievement or the reward of a
// tutorial can be claimed. Never throws.
void OnEvent(const Net::StringMap<int>& achieves);

}  // namespace App::Achievement
