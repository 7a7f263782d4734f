/*
 * Turns ranks, guild grades and country codes into icon names and texts from the tables. Cave and
 * mine ranks share one walk over rows that store just their last rank, while a stage row holds
 * both ends of its range. A country code leads to a country row and from there to its zone; where
 * no code is passed, the loaded player's own is used.
 */
#include "ui/helpers/RanksAndRegions.h"

#include "engine/base/Numbers.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CCaveRank.h"
#include "tables/rows/CGlobalCountry.h"
#include "tables/rows/CGlobalZone.h"
#include "tables/rows/CMineRank.h"
#include "tables/rows/CStageRanking.h"
#include "tables/texts/UIText.h"

namespace Util {

namespace {

// Each row reaches from behind the one before it to its own Rank; those given as a share of all players cut to 0.
template <class Rows>
auto RowOfRank(const Rows& rows, int rank) -> decltype(rows.Find(0)) {
    // The rows must come in rising order of rank: with last ranks 10 and 50, rank 11 fails 11 <=
    // 10 and then passes 10 < 11 <= 50.
    int before = 0;
    for (const auto [id, row] : rows) {
        const int last = ToInt(row.Rank());
        if (last != 0 && before < rank && rank <= last) return row;
        before = last;
    }
    return {};
}

TBL::Data::CGlobalZone ZoneOf(const std::string& countryCode) {
    constexpr int REST_OF_THE_WORLD = 99;
    const auto country = Table::Reader().GlobalCountry.Find(countryCode);
    // The fallback zone is for an unknown code. A known country whose zone has no row gives an
    // empty result instead.
    return country ? Table::Reader().GlobalZone.Find(country.ZoneID()) : Table::Reader().GlobalZone[REST_OF_THE_WORLD];
}

TBL::Data::CGlobalCountry OwnCountry() {
    return Table::Reader().GlobalCountry.Find(Global::Data::User().CountryCode());
}

}  // namespace

std::string GetStageRankMedalIconName(int rank) {
    for (const auto [id, row] : Table::Reader().StageRanking)
        if (row.RankMin() <= rank && rank <= row.RankMax()) return row.RankIcon();
    return {};
}

std::string GetCaveRankFrameIconName(int rank) {
    const auto row = RowOfRank(Table::Reader().CaveRank, rank);
    return row ? row.FrameIcon() : "";
}

std::string GetMineRankMedalIconName(int rank) {
    const auto row = RowOfRank(Table::Reader().MineRank, rank);
    return row ? row.MedalIcon() : "";
}

std::string GetStrGuildGrade(int grade) {
    // Grades count from 1: grade 1 takes KEYS[0] and grade 4 takes KEYS[3], while 0 or 5 gives an
    // empty text.
    constexpr const char* KEYS[] = {"UI_GUILD_018", "UI_GUILD_019", "UI_GUILD_020", "UI_GUILD_021"};
    return grade >= 1 && grade <= std::ssize(KEYS) ? UIText(KEYS[grade - 1]) : "";
}

std::string GetGlobalZoneName(const std::string& countryCode) {
    const auto zone = ZoneOf(countryCode);
    return zone ? zone.Name() : "";
}

std::string GetGlobalZoneIcon() {
    const auto zone = ZoneOf(Global::Data::User().CountryCode());
    return zone ? zone.Icon() : "";
}

std::string GetGlobalCountryName() {
    return OwnCountry() ? OwnCountry().Name() : "";
}

std::string GetGlobalCountryIcon() {
    return OwnCountry() ? OwnCountry().Icon() : "";
}

}  // namespace Util
