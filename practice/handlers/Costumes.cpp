/*
 * Sells costumes for the player's heroes and puts them on: a purchase lands in the account's
 * costumeMap, and CostumeSet accepts what is valid there.
 */
#include "core/enums/SALE_PERIOD.h"
#include "core/time/LocalTime.h"
#include "model/units/Wardrobe.h"
#include "net/operations/Characters.h"
#include "practice/Handler.h"
#include "tables/rows/CCostume.h"

namespace Practice {
namespace {

bool IsOnSale(TBL::Data::CCostume row) {
    // Without a window the period alone decides. Within one, both ends still count as on sale, and
    // a date that cannot be parsed means no sale.
    if (row.Saleperiod() != SALE_PERIOD::IN_A_WINDOW) return row.Saleperiod() != SALE_PERIOD::NEVER;
    const LocalTime now = Global::Utils().ToLocalTime();
    const auto begin = LocalTime::TryParse(row.SaleStart()), end = LocalTime::TryParse(row.SaleEnd());
    return begin && end && *begin <= now && now <= *end;
}

}  // namespace

// A costume that was had for some days can be had again at any time.
HANDLE(CostumeBuy) {
    const auto row = Table::Reader().Costume[req.idx];
    const CostumeMap& owned = player.account->costumeMap;
    player.Hero(row.Character());
    // Being in the map is not enough to refuse, since a costume that has run out stays there and
    // may be bought again.
    Require(row.Price() > 0 && !owned.IsValiate(req.idx));
    Require(!App::Data::IsPastItsDate(row) && (IsOnSale(row) || owned.Contains(req.idx)), "__offer_over");
    ack.remain = player.Remain(player.Pay(static_cast<ASSET>(row.PriceType()), row.Price()));
    player.Grant(REWARD_TYPE::COSTUME, 1, req.idx);
    ack.costume = player.account->costumeMap[req.idx];
}

HANDLE(CostumeSet) {
    const Ref<Character> hero = player.Hero(req.charIdx);
    // With 0 the hero wears no costume, so nothing has to be owned.
    if (req.idx != 0) {
        Require(player.account->costumeMap.IsValiate(req.idx), NOT_OWNED);
        Require(Table::Reader().Costume[req.idx].Character() == req.charIdx);
    }
    hero->costume = req.idx;
}

}  // namespace Practice
