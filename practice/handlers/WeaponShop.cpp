// The items of the table ArmsShop, and the hot deal.
#include "core/enums/SHOP_EVENT.h"
#include "core/enums/WARE.h"
#include "model/rules/Hiring.h"
#include "net/operations/Shops.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CArmsShop.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "tables/rows/CHotDeal.h"

namespace Practice {
namespace {

// A unit's number may belong to a hero, a helper or a battle pet, so all three collections are
// asked.
bool IsOwned(const Account& account, int unit) {
    return account.characters.Contains(unit) || account.helpers.Contains(unit) || account.battlepets.Contains(unit);
}

bool MayBuyHero(const Account& account, int hero) {
    const auto row = Table::Reader().Character[hero];
    return !IsOwned(account, hero) && App::Data::MayBeHired(row, account.reborn->count, account.maxLv);
}

// The weapons of a grade that somebody in the account can wield.
std::vector<int> WeaponsToOffer(const Account& account, int realGrade) {
    // Types may repeat here, which does no harm, as the list is only asked whether it contains
    // one.
    std::vector<int> types;
    for (const auto& [id, hero] : account.characters) types.push_back(Table::Reader().Character[hero->idx].UnitType());
    for (const auto& [id, helper] : account.helpers) types.push_back(Table::Reader().Helper[helper->idx].UnitType());

    std::vector<int> weapons;
    for (const auto [id, arms] : Table::Reader().Arms)
        if (arms.RealGrade() == realGrade && std::ranges::count(types, arms.Type())) weapons.push_back(id);
    return weapons;
}

// Picks a row with a chance in proportion to its Ratio. With ratios 50, 30 and 20, a roll of 65
// falls to 15 at the first row and to -15 at the second, which is taken.
void OfferHotDeal(Player& player) {
    const auto rows = Table::Reader().HotDeal.Values();
    int total = 0;
    for (const auto row : rows) total += row.Ratio();
    int roll = player.dice.Below(0, total);
    for (const auto row : rows) {
        if ((roll -= row.Ratio()) >= 0) continue;
        const std::vector<int> weapons = WeaponsToOffer(*player.account, row.RealGrade());
        // The roll stays below zero, so the next row gets its turn at once. If no later row has a
        // weapon to offer either, the old deal remains as it was.
        if (weapons.empty()) continue;
        const int weapon = weapons[player.dice.Below(0, static_cast<int>(weapons.size()))];
        // Below leaves out its upper end, hence the 1 that makes MaxCount possible.
        const int copies = player.dice.Below(row.MinCount(), row.MaxCount() + 1);
        return player.account->hotDeal->Set(row.ID(), weapon, copies, row.Lifetime());
    }
}

}  // namespace

HANDLE(ShopBuyBox) {
    const auto row = Table::Reader().ArmsShop.Find(req.idx);
    Account& account = *player.account;
    Require(row && row.ShopType() != WARE_SHOP::GUILD_MASTERS);
    const bool isAtFair = IsFair(row.ShopType());
    const int fair = player.world.Read<EventNotes>().events->GetStoreSubTypeEvent(SHOP_EVENT::EVENT_SHOP_OPEN);
    // Fair goods are sold only while the running event names the very shop type they belong to.
    Require(!isAtFair || fair == row.ShopType(), "__offer_over");
    Require(isAtFair || !row.CharCondition() || IsOwned(account, row.CharCondition()));
    // For a hero, BoxID is the hero's own number. The check comes before the payment, since a hero
    // already owned must not be sold again.
    Require(row.Type() != WARE::HERO || MayBuyHero(account, row.BoxID()));

    // A first purchase gets a fresh record, which joins the account's map only after the payment.
    const Ref<ShopBox> bought = account.shopBoxMap.GetOr(req.idx, Make<ShopBox>());
    const int before = isAtFair ? bought->count : bought->BuyCount();
    // A DayLimit of 0 means no limit; with 3, the purchase that finds a count of 2 is the last.
    Require(row.DayLimit() == 0 || before < row.DayLimit());
    // Asked before the count goes up, so that it is the price of this purchase and not of the
    // next.
    const int price =
        isAtFair ? account.shopBoxMap.GetBuyEventStorePrice(req.idx) : account.shopBoxMap.GetBuyPrice(req.idx);
    const auto money = static_cast<ASSET>(row.SellType());
    player.Pay(money, price);

    bought->idx = req.idx;
    bought->count = before + 1;
    bought->date = Now();
    account.shopBoxMap.Add(req.idx, bought);
    ack.shopBox = bought;
    if (row.Type() == WARE::WEAPON)
        ack.rewardList = {player.Grant(REWARD_TYPE::ARMS, 1, row.BoxID())};
    else
        ack.rewardList = player.OpenBox(row.BoxID());
    // Read after the goods are handed out, so that money of the same kind from the box is
    // included.
    ack.asset = player.Holding(money);
}

HANDLE(HotDealGet) {
    // A deal that still runs is returned unchanged, so asking again does not roll another.
    if (player.account->hotDeal->TTL() <= Now()) OfferHotDeal(player);
    ack.hotDeal = player.account->hotDeal;
}

HANDLE(HotDealBuy) {
    HotDeal& deal = *player.account->hotDeal;
    // IncBuy stands last, so that a request for another weapon or an expired deal does not reach
    // it.
    Require(deal.Weapon() == req.weapon && deal.TTL() > Now() && deal.IncBuy(), "__expired_hot_deal");
    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, Table::Reader().HotDeal[deal.Idx()].PricePerCount()));
    player.Grant(REWARD_TYPE::ARMS, 1, req.weapon);
    ack.weapon = player.Weapon(req.weapon);
    ack.hotDeal = player.account->hotDeal;
}

}  // namespace Practice
