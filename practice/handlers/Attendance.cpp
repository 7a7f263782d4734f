/*
 * Serves the daily presents and the one gift for accounts in a special state. EventJoin shows
 * both, and the other handlers grant or redraw them. The page in the notebook holds today's draw
 * and the flags for what has been taken; each flag is tested and set in one step, so a second
 * request is refused.
 */
#include "practice/account/Attendance.h"

#include "engine/base/Numbers.h"
#include "model/rules/EventGifts.h"
#include "model/rules/ReturnKarma.h"
#include "net/operations/AccountState.h"
#include "practice/Handler.h"
#include "practice/account/AdRolls.h"
#include "practice/account/Festivals.h"
#include "tables/rows/CAccountReward.h"

namespace Practice {
namespace {

constexpr char ALREADY_TAKEN[] = "__not_existed_reward";

Attendance& Open(Player& player) {
    return player.notes.Page<Attendance>();
}

// What the troupe has earned meanwhile: one return from the best stage.
int64_t WelcomeKarma(const Account& account) {
    // A maxLv of 51 counts as stage 50; 0 and 1 both give stage 0.
    return ToInt64(App::Game::ReturnKarma::Base(STORY_MAP, std::max(0, account.maxLv - 1)));
}

}  // namespace

HANDLE(EventJoin) {
    ack.items = Festivals::Payments(player);
    ack.attend = Open(player).today;
    ack.accountState = player.account->accountState;
    // A normal account has no gift to wait for, so it is shown as rewarded.
    ack.accountStateRewarded = ack.accountState == ACCOUNT_STATE::NORMAL || Open(player).hasTakenGift;
    ack.accountStateRewardKarma = WelcomeKarma(*player.account);
}

HANDLE(GetRewardForAccountState) {
    const ACCOUNT_STATE state = player.account->accountState;
    // The order matters: for a normal account the test ends at the state, and the flag stays unset
    // for a later state that brings a gift.
    Require(state != ACCOUNT_STATE::NORMAL && !std::exchange(Open(player).hasTakenGift, true), ALREADY_TAKEN);
    for (const auto [id, row] : Table::Reader().AccountReward) {
        const auto type = static_cast<REWARD_TYPE>(row.EventType());
        if (row.ConditionUserType() != static_cast<int>(state)) continue;
        if (type != REWARD_TYPE::RETURN_USER_KARMA) {
            ack.rewards.push_back(player.Grant(type, row.RewardCount(), row.ClassType()));
            continue;
        }
        // The same amount goes to the karma to spend and to the accumulated total, and it is the
        // amount that EventJoin shows.
        ack.karma = player.Give(ASSET::KARMA, WelcomeKarma(*player.account));
        ack.accumKarma = player.Give(ASSET::KARMA_ACCUM, WelcomeKarma(*player.account));
    }
}

HANDLE(AttendJoin) {
    EventJoin::Attend& today = *Open(player).today;
    Require(!std::exchange(today.isReward, 1), ALREADY_TAKEN);
    ack.rewards = player.Grant(Attendance::PresentsOf(today));
}

HANDLE(AttendReset) {
    EventJoin::Attend& today = *Open(player).today;
    // Once taken, the presents can't be drawn anew until the flag is cleared.
    Require(!today.isReward, ALREADY_TAKEN);
    if (req.useAds)
        ack.limitCount = AdRolls::Use(*player.account, App::Data::ATTEND_AD_ROLLS);
    else
        ack.remain = player.Pay(ASSET::DIAMOND, App::Data::PriceOfPresents(today.reset++));
    // Drawn only after the ad roll or the payment, as Pay throws when diamonds are short. A paid
    // draw is priced by the count before it and raises that count; one by ad leaves the price
    // alone.
    today.rewards = Attendance::Draw(player, today);
    ack.attend = Open(player).today;
}

}  // namespace Practice
