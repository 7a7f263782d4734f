#include "net/operations/Returns.h"

#include "core/enums/SHOP_BUFF.h"
#include "engine/base/Numbers.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/account/Road.h"
#include "tables/rows/CShop.h"

namespace Practice {
namespace {

constexpr int STAGES_PER_PARTY_LEVEL = 100;
constexpr int COUPON_FACTOR = 10;
// The deck for returns may give more than the weapons that were last reported; the server does not add decks up.
constexpr double DECK_ALLOWANCE = 3;

// The client's price holds when it is no less than the server's, give or take the rounding of one step.
BigInteger DoublingPrice(Player& player, const GameReborn::Req& req, const BigInteger& karma) {
    const int step = Table::ConstInt("REBORN_REWARD_PRICE");
    const double steps = std::floor(karma.ToDouble() / 2 / Table::Const("REBORN_REWARD_UNIT")) + 1;
    const int price = std::min(ToInt(steps * step), Table::ConstInt("REBORN_REWARD_MAX"));
    const int onSale = player.world.Page<EventNotes>().events->GetPrice(SHOP_EVENT::KARMA, 0, price);

    const BigInteger offered(req.price.value_or("0"));
    Require(offered >= std::max(1, (onSale > 0 ? onSale : price) - step));
    return offered;
}

void StartOver(Player& player) {
    Account& account = *player.account;
    account.stage = 1;
    account.nowMax = 0;
    account.partyLv = std::max(account.partyLv, CeilToInt(1.0 * account.maxLv / STAGES_PER_PARTY_LEVEL));
    account.luckyCoin = Make<LuckyCoin>();
    player.SetBalance(ASSET::GOLD, 0);
    for (const auto& [idx, hero] : account.characters) hero->level.SetValue(1);
    for (const auto& [idx, helper] : account.helpers) helper->level.SetValue(1);

    for (const int64_t idx : account.shops.Keys()) {
        const auto row = Table::Reader().Shop.Find(static_cast<int>(idx));
        if (row && row.Type() == static_cast<int>(SHOP_BUFF::CHAR_LVL_UP)) account.shops.Remove(idx);
    }
}

void RecordRun(Player& player, const BigInteger& karma) {
    Road::Notes& notes = player.notes.Page<Road::Notes>();
    const double minutes = std::max(1.0, (Now() - std::exchange(notes.runBegan, Now())) / 60.0);
    Account::Reborn& record = *player.account->reborn;
    ++record.count;
    record.last = Now();
    record.lastStage = player.account->nowMax + 1;
    record.karmaPerMin = static_cast<float>(karma.ToDouble() / minutes);
    record.stagePerMin = static_cast<float>(record.lastStage / minutes);

    notes.CountReturn(STORY_MAP);
    player.Achieve(ACHIEVE_TYPE::REBRON, 1, 0, STORY_MAP);
    player.Did(Deed::RETURN, 1, STORY_MAP);
}

}  // namespace

HANDLE(GameReborn) {
    Account& account = *player.account;
    Require(req.reborn == account.reborn->count, "__invalid_reborn");
    Require(account.nowMax + 1 >= Table::ConstInt("REBORN_MIN_STAGE"), "__invalid_stage");

    BigInteger karma(req.reward);
    const double bonus = 1 + player.notes.Page<Road::Notes>().returnBonus;
    const double most = Road::BaseKarma(account.nowMax) * bonus * DECK_ALLOWANCE * (req.bDouble == 1 ? 2 : 1);
    Require(karma >= 0 && karma.ToDouble() <= most);

    if (req.bDouble == 1) ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, DoublingPrice(player, req, karma)));
    if (req.bTicket == 1) ack.ticket = player.Pay(ASSET::REBORN_TICKET, 1);
    const bool coupon = player.Balance(ASSET::REBORN_KARMA_X10_BUFF_ITEM) > 0;
    ack.karma10xBuffItem = player.Pay(ASSET::REBORN_KARMA_X10_BUFF_ITEM, coupon ? 1 : 0);

    RecordRun(player, karma);
    StartOver(player);
    account.stageReward = Road::StageRewards(player, STORY_MAP, account.reborn->count);

    if (coupon) karma *= COUPON_FACTOR;
    ack.karma = player.Give(ASSET::KARMA, karma);
    ack.accumTotal = player.Give(ASSET::KARMA_ACCUM, karma);
    ack.accumMap = player.Give(ASSET::KARMA_ACCUM1, karma);
    ack.stageNo = account.stage;
    ack.stageReward = account.stageReward;
    ack.season = CurrentSeason();
    ack.level = account.partyLv;
    ack.reborn = account.reborn;
    ack.mapTicket = player.Tickets(CONTENT_PRICE_TYPE::MAP).As<MapTicket>();
}

}  // namespace Practice
