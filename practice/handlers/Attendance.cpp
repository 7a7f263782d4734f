#include "practice/account/Attendance.h"

#include "engine/base/Numbers.h"
#include "model/rules/EventGifts.h"
#include "net/operations/AccountState.h"
#include "practice/Handler.h"
#include "practice/account/AdRolls.h"
#include "practice/account/Festivals.h"
#include "practice/account/Road.h"
#include "tables/lookups/AttendEventMap.h"
#include "tables/rows/CAccountReward.h"

namespace Practice {
namespace {

constexpr char ALREADY_TAKEN[] = "__not_existed_reward";

Attendance& Open(Player& player) {
    return player.notes.Page<Attendance>();
}

// What the troupe has earned meanwhile: one return from the best stage.
int64_t WelcomeKarma(const Account& account) {
    return ToInt64(Road::BaseKarma(std::max(0, account.maxLv - 1)));
}

}  // namespace

HANDLE(EventJoin) {
    ack.items = Festivals::Payments(player);
    ack.attend = Open(player).today;
    const ACCOUNT_STATE gift = Attendance::WaitingGift(player);
    ack.accountStateRewarded = gift == ACCOUNT_STATE::NORMAL;
    ack.accountState = ack.accountStateRewarded ? player.account->accountState : gift;
    ack.accountStateRewardKarma = WelcomeKarma(*player.account);
}

HANDLE(GetRewardForAccountState) {
    const ACCOUNT_STATE gift = Attendance::TakeGift(player);
    Require(gift != ACCOUNT_STATE::NORMAL, ALREADY_TAKEN);
    for (const auto [id, row] : Table::Reader().AccountReward) {
        const auto type = static_cast<REWARD_TYPE>(row.EventType());
        if (row.ConditionUserType() != static_cast<int>(gift)) continue;
        if (type != REWARD_TYPE::RETURN_USER_KARMA) {
            ack.rewards.push_back(player.Grant(type, row.RewardCount(), row.ClassType()));
            continue;
        }
        ack.karma = player.Give(ASSET::KARMA, WelcomeKarma(*player.account));
        ack.accumKarma = player.Give(ASSET::KARMA_ACCUM, WelcomeKarma(*player.account));
    }
}

HANDLE(AttendJoin) {
    EventJoin::Attend& today = *Open(player).today;
    const RewardList presents = Attendance::PresentsOf(today);
    Require(!today.isReward && !presents.empty(), ALREADY_TAKEN);
    today.isReward = 1;
    ack.rewards = player.Grant(presents);
}

HANDLE(AttendReset) {
    EventJoin::Attend& today = *Open(player).today;
    Require(!today.isReward, ALREADY_TAKEN);
    if (req.useAds)
        ack.limitCount = AdRolls::Use(*player.account, App::Data::ATTEND_AD_ROLLS);
    else
        ack.remain = player.Pay(ASSET::DIAMOND, App::Data::PriceOfPresents(today.reset++));
    const auto former = today.rewards;  // paid to go
    for (int tries = 0; today.rewards == former && tries < 100; ++tries)
        today.rewards = Attendance::Draw(player, today);
    ack.attend = Open(player).today;
}

}  // namespace Practice
