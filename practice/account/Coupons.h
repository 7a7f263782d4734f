#pragma once

#include "practice/account/Player.h"

namespace Practice {

// A code, or the answer to a riddle, that is worth something once for each player.
struct Coupon {
    std::string code;  // or several that are the same, with a "/" between them
    bool isQuiz = false;
    int64_t until = 0;  // 0: for ever
    int uses = 0;       // by so many players; 0: by all
    RewardList items;
    std::vector<int64_t> takers;
    HAS_FIELDS;
};

// A page of the world's notebook.
struct Coupons {
    static constexpr const char* PAGE = "coupons";

    static RewardList Diamonds(int count) {
        return {Make<RewardItem>(static_cast<int>(REWARD_TYPE::FREE_DIAMOND), count, 0)};
    }

    std::vector<Coupon> coupons{{.code = "LANTERN", .items = Diamonds(50)},
                                {.code = "moth/나방", .isQuiz = true, .items = Diamonds(10)}};
    HAS_FIELDS;
};

}  // namespace Practice
