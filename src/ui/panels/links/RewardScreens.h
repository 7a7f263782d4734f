#pragma once

#include <string>
#include <vector>

#include "core/enums/UI_PANEL.h"
#include "engine/base/Event.h"
#include "net/records/RewardList.h"

namespace App::UI {

// What was just won, line by line; the account holds it by now.
struct RewardsOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::REWARD_INFO_PANEL;

    std::vector<Net::RewardList> rewards;  // each with one line for all its diamonds
    std::string karma;                     // that came with them
    Action onClose;
};

}  // namespace App::UI
