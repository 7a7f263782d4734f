#pragma once

#include <string>
#include <vector>

#include "core/enums/UI_PANEL.h"
#include "engine/base/Event.h"
#include "net/records/RewardList.h"
#include "tables/rows/CArmsShop.h"

namespace App::UI {

// What was just won, line by line; the account holds it by now.
struct RewardsOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::REWARD_INFO_PANEL;

    std::vector<Net::RewardList> rewards;  // each with one line for all its diamonds
    std::string karma;                     // that came with them
    Action onClose;
};

// A box that the player has just got.
struct BoxOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::BOX_OPEN_PANEL;
    static constexpr int JAR = 99999;  // the iron pot

    Net::RewardList rewards;  // the account holds them by now
    int box = JAR;
    TBL::Data::CArmsShop soldAs;  // it may be bought again at the end
};

}  // namespace App::UI
