// A coin is tossed, tossed again for diamonds, and only counts once its boost was chosen.
#include "practice/account/LuckyCoins.h"
#include "core/enums/LuckyCoinState.h"
#include "net/operations/Events.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"

namespace Practice {
namespace {

using App::Enum::LuckyCoinState;

// The place of the coin that can be tossed now.
size_t ActiveCoin(const LuckyCoin& record) {
    // Gives a position from zero, while the rows of the table are asked for from one; callers add
    // the difference.
    const auto coin = std::ranges::find(record.coins, static_cast<int>(LuckyCoinState::active));
    Require(coin != record.coins.end(), NOT_OWNED);
    return coin - record.coins.begin();
}

// First tosses and retries share the boosts but weigh them by separate rate columns. If the rates
// add up to less than 10000, a roll beyond them gives the first boost: with a sum of 9000, a roll
// of 9500 does so.
int Draw(const TBL::Data::CLuckyCoin& row, bool retry, Dice& dice) {
    int roll = dice.Below(0, 10'000);
    for (int i = 0; i < row.PassiveIDLength(); ++i)
        if ((roll -= retry ? row.PassiveRateRetry(i) : row.PassiveRateFirst(i)) < 0) return row.PassiveID(i);
    return row.PassiveID(0);
}

int RetryPrice(Player& player, int retries) {
    // With a default of 100, a step of 50 and a maximum of 300, the prices run 100, 150, 200, 250,
    // 300 and then stay there. The event's price is worked out from that capped sum.
    const int price = std::min(Table::ConstInt("LuckyCostDefault") + retries * Table::ConstInt("LuckyCostAdded"),
                               Table::ConstInt("LuckyCostMax"));
    return player.world.Read<EventNotes>().PriceOf(SHOP_EVENT::EVENT_LUCKY_COIN, 0, price);
}

}  // namespace

// A toss that was left still lies there, and its prices begin anew.
HANDLE(UseLuckyCoin) {
    const LuckyCoin& record = *player.account->luckyCoin;
    LuckyCoins::Toss& toss = player.notes.Page<LuckyCoins::Toss>();
    const auto row = LuckyCoins::RowOf(player, static_cast<int>(ActiveCoin(record)) + 1);
    Require(static_cast<bool>(row), NOT_OWNED);
    if (req.retry) {
        Require(toss.boost != 0);
        // The count is raised after its old value is used, so the first retry costs the default.
        ack.diamond = player.Remain(player.Pay(ASSET::DIAMOND, RetryPrice(player, toss.retries++)));
    } else {
        toss.retries = 0;
    }
    if (req.retry || toss.boost == 0) toss.boost = Draw(row, req.retry, player.dice);
    // The boost is added to a copy, because the account's own record must not hold it before
    // ConfirmLuckyCoin.
    ack.luckyCoin = Make<LuckyCoin>(record);
    ack.luckyCoin->passiveIdList.push_back(toss.boost);
}

HANDLE(ConfirmLuckyCoin) {
    LuckyCoin& record = *player.account->luckyCoin;
    LuckyCoins::Toss& toss = player.notes.Page<LuckyCoins::Toss>();
    const size_t coin = ActiveCoin(record);
    Require(toss.boost != 0);
    record.passiveIdList.push_back(toss.boost);
    // Clears the boost, so a second confirmation is refused until the next toss.
    toss = {};
    record.coins[coin] = static_cast<int>(LuckyCoinState::used);
    // For coin 0 this looks at position 1 and row 2. Without such a row no further coin becomes
    // active.
    if (coin + 1 < record.coins.size() && LuckyCoins::RowOf(player, static_cast<int>(coin) + 2))
        record.coins[coin + 1] = static_cast<int>(LuckyCoinState::active);
    player.Did(Deed::LUCKY_COIN_USE_COUNT);
    ack.luckyCoin = player.account->luckyCoin;
}

}  // namespace Practice
