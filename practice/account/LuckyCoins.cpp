/*
 * Chooses a coin's table row by the content type of the map being played, the coin type and the
 * party's level, and deals the opening coins of a run by it.
 */
#include "practice/account/LuckyCoins.h"

#include "tables/Tables.h"
#include "tables/rows/CMapData.h"

namespace Practice::LuckyCoins {

FIELDS_OF(Toss, boost, retries);

namespace {

int MapOf(const Player& player) {
    const Ref<Account::Map> planet = player.PlayedPlanet();
    return planet ? planet->mapID : STORY_MAP;
}

}  // namespace

// The first row that fits wins; both ends of its level range belong to it.
TBL::Data::CLuckyCoin RowOf(const Player& player, int coinType) {
    const int kind = Table::Reader().MapData[MapOf(player)].ContentsType();
    const int level = player.PartyLv();
    for (const auto [id, row] : Table::Reader().LuckyCoin)
        if (row.ContentsType() == kind && row.CoinType() == coinType && row.AccountLevelRange(0) <= level &&
            level <= row.AccountLevelRange(1))
            return row;
    return {};
}

void Deal(Player& player) {
    player.account->luckyCoin = Make<LuckyCoin>();
    player.account->luckyCoin->coins = {RowOf(player, 1) ? 1 : 0, 0, 0};
}

}  // namespace Practice::LuckyCoins
