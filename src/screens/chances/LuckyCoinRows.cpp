/*
 * Looks up lucky coins by the contents type of a map, so maps of the same type share their coins,
 * and turns a coin's passive into display text.
 */
#include "screens/chances/LuckyCoinRows.h"

#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"

using App::Enum::STAT_TARGET;
using App::Enum::STATS;

std::map<int, TBL::Data::CLuckyCoin> LuckyCoinRows(int mapId) {
    const int contentsType = Table::Reader().MapData[mapId].ContentsType();
    const int level = Global::Data::User().PartyLv();
    std::map<int, TBL::Data::CLuckyCoin> coins;
    // Both ends of the level range count. If two rows fit with the same CoinType, emplace keeps
    // the first.
    for (const auto [index, row] : Table::Reader().LuckyCoin)
        if (row.ContentsType() == contentsType && row.AccountLevelRange(0) <= level &&
            level <= row.AccountLevelRange(1))
            coins.emplace(row.CoinType(), row);
    return coins;
}

int LuckyCoinLevel(int mapId, int coinType) {
    const int contentsType = Table::Reader().MapData[mapId].ContentsType();
    int level = 999;
    // The player's own level plays no part here. Of several rows for the coin the lowest start
    // wins: 30 and 10 give 10.
    for (const auto [index, row] : Table::Reader().LuckyCoin)
        if (row.ContentsType() == contentsType && row.CoinType() == coinType)
            level = std::min(level, row.AccountLevelRange(0));
    return level;
}

LuckyBoost LuckyBoostOf(const TBL::Data::CPassive& passive) {
    using enum STATS;
    constexpr STATS OF_THE_ACCOUNT[] = {QUEST_REWARD,   QUEST_PRICE, HERO_PRICE, QUEST_TIME,
                                        REBIRTH_REWARD, MOVSPD_NON,  OFF_LIMIT,  SLEEP_KARMA};
    const auto kind = static_cast<STATS>(passive.Type());
    // For the stats listed above, the passive's own target is ignored and PRICE is used. The
    // target must be settled first, since both the name and the value are looked up by it.
    const auto target =
        std::ranges::count(OF_THE_ACCOUNT, kind) > 0 ? STAT_TARGET::PRICE : static_cast<STAT_TARGET>(passive.Target());
    App::UI::Data& views = Global::UI::Data();
    return {Util::UIText(views.StatsName().At(target).At(kind)),
            views.GetStatsString(target, kind, App::UI::STATS_UNIT_TYPE::CHAR, passive.Parameter(0))};
}
