#pragma once

#include <functional>

#include "net/connection/Ask.h"
#include "net/records/RewardList.h"

namespace App::UI {

// Claims the reward of an achievement, one at a time: a claim is ignored while another one waits for its answer.
class Achievement {
public:
    // Hears what was won, once the account has it; not called after a refusal.
    using nextDelegate = std::function<void(const Net::RewardList& rewards)>;

    void GetAchiReward(int idx, nextDelegate next);

private:
    Net::Gate claiming;
};

}  // namespace App::UI
