/*
 * Fills the long part of a person's sheet from the server's summary, plus the season records that
 * come with the guild member. Show is the single entry and hands each block its own piece of data.
 * Blocks for seasons, cave and figures hide themselves when there is nothing to show, while ores
 * and map records fall back to zero. Labels are matched to tables and enum lists by position, so
 * the order of either side can't change alone.
 */
#include "screens/guild/members/MemberSheet.h"

#include "core/enums/ASSET.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "screens/account/seasons/AccountCKSeasonItem.h"
#include "screens/account/sheet/AccountCaveGroup.h"
#include "screens/account/sheet/SheetFigures.h"
#include "tables/Tables.h"
#include "tables/rows/CGuildCandy.h"
#include "tables/texts/UIText.h"
#include "ui/views/Data.h"
#include "ui/widgets/Rows.h"

DESCRIBE(MemberSheet) {
    FIELD(ckSeasonGroup, seasons, caveGroup, caves, figures, labelSeasonTitle, labelCaveTitle, labelKarma,
          labelReturns);
    FIELD(LBCandyList, lbMapInfoTitle, LBGuildInfo, labelTitle, LBBattleInfo, LBEcononmyInfo, labelMissionInfo);
}

namespace {

using App::Enum::STAT_TARGET;
using App::Enum::STATS;
using App::Net::UserSummary;
using App::UI::STATS_UNIT_TYPE;
using Stats = OrderedMap<std::string, float>;
using enum App::Enum::STATS;

constexpr STATS ECONOMY[] = {QUEST_REWARD, QUEST_PRICE, HERO_PRICE, QUEST_TIME};
constexpr STATS MISSIONS[] = {MISSION_BOX_CHANCE, MISSION_WEAPON_CHANCE, MISSION_STONE_CHANCE,
                              MISSION_BOX_TICKET_CHANCE, MISSION_COIN_RATE_UP};

// Stats are keyed by the enum's name; one that the server didn't send counts as 0.
float ValueOf(const Stats& stats, STATS stat) {
    const float* value = stats.Find(EnumName(stat));
    return value ? *value : 0;
}

std::string TextOf(const Stats& stats, STATS stat, STAT_TARGET target, bool isRate = false) {
    return Global::UI::Data().GetStatsString(target, stat, STATS_UNIT_TYPE::WEAPON, BigInteger(ValueOf(stats, stat)),
                                             isRate);
}

std::string RecordTitle(const char* place) {
    return Text::Format(Util::UIText("UI_GAME_MODE_RECORD_TEXT"), Util::UIText(place));
}

// Amounts come as text, and an asset without one counts as zero.
BigInteger AmountOf(const UserSummary::Ack& summary, int asset) {
    const std::string amount = summary.assets.GetOr(asset);
    return amount.empty() ? BigInteger(0) : BigInteger(amount);
}

}  // namespace

void MemberSheet::Show(const UserSummary::Ack& summary, const Ref<App::Net::Guild::Join>& member) {
    const auto ores = Table::Reader().GuildCandy.Values();
    // Stops at the shorter side: ores beyond the labels are left out, and spare labels keep their
    // text.
    for (size_t i = 0; i < std::min(ores.size(), LBCandyList.size()); ++i)
        LBCandyList[i]->SetText(AmountOf(summary, ores[i].CandyID()).ToString("n0"));
    SetRecords(summary);
    // Without a member both get nothing and hide their groups, even if the summary has a cave
    // record.
    SetSeasons(member ? member->kingdomSeasons : App::Net::StringMap<int>());
    SetCave(member ? summary.caveRecord : nullptr);
    SetFigures(summary.stats);
}

void MemberSheet::SetRecords(const UserSummary::Ack& summary) {
    int returns = 0;
    // Adds up every map in the summary, also those without a label below: 3 and 4 returns make 7.
    for (const auto& [map, info] : summary.infobyMap) returns += info->Reborn;
    // Maps count from 1 and labels from 0: map 2 fills the second pair and is named by
    // Map_Name_02. A map without a record shows stage 0.
    for (int map = 1; map <= std::ssize(LBGuildInfo); ++map) {
        const auto info = summary.infobyMap.GetOr(map);
        lbMapInfoTitle.at(map - 1)->SetText(
            Text::Format(Util::UIText("UI_MAP_MAXIUM_STAGE_TEXT"), Util::UIText(Text::Format("Map_Name_0{0}", map))));
        LBGuildInfo[map - 1]->SetText(Text::Of(info ? info->MaxLv : 0));
    }
    labelKarma->SetText(AmountOf(summary, static_cast<int>(App::Enum::ASSET::KARMA_ACCUM)).ToDisplay(false));
    labelReturns->SetText(Text::Of(returns));
}

// The latest season alone.
void MemberSheet::SetSeasons(const App::Net::StringMap<int>& floors) {
    // Starting from 0 makes an empty list end as "no season"; seasons 3 and 5 give 5.
    int latest = 0;
    for (const int64_t season : floors.Keys()) latest = std::max(latest, static_cast<int>(season));
    ckSeasonGroup->SetActive(latest > 0);
    labelSeasonTitle->SetText(RecordTitle("UI_Menu_2"));
    // The condition serves as the number of rows, one or none.
    for (const auto& row : Rows<AccountCKSeasonItem>(seasons, Template::Find("UI/Guild/SeasonLine"), latest > 0))
        row->SetData(latest, floors.GetOr(latest), true);
}

void MemberSheet::SetCave(const Ref<App::Net::CaveRecord>& record) {
    // A missing record and a distance of 0 are treated alike: the group is hidden and gets no row.
    const float distance = record ? record->distanceRecord : 0;
    caveGroup->SetActive(distance > 0);
    labelCaveTitle->SetText(RecordTitle("UI_Cave_Title"));
    for (const auto& row : Rows<AccountCaveGroup>(caves, Template::Find("UI/Guild/CaveLine"), distance > 0))
        row->SetData(distance);
}

void MemberSheet::SetFigures(const Stats& stats) {
    using SheetFigures::COMBAT_LINES;
    // The texts below are written even when the block is hidden, with absent stats as 0.
    figures->SetActive(!stats.IsEmpty());
    for (size_t i = 0; i < std::size(COMBAT_LINES); ++i) {
        labelTitle.at(i)->SetKey(COMBAT_LINES[i].title);
        LBBattleInfo.at(i)->SetText(TextOf(stats, COMBAT_LINES[i].stat, STAT_TARGET::GROUP));
    }
    // Replaces what the loop wrote in the first line, so it has to come after it. The stat is
    // added to the table's base: 20 on a base of 100 shows 120.
    LBBattleInfo[0]->SetText(Text::Format("{0:F0}", ValueOf(stats, MAX_CHAR_LV) + Table::Const("CHAR_MAX_LEVEL")));
    for (size_t i = 0; i < std::size(ECONOMY); ++i)
        LBEcononmyInfo.at(i)->SetText(TextOf(stats, ECONOMY[i], STAT_TARGET::PRICE));
    for (size_t i = 0; i < std::size(MISSIONS); ++i)
        labelMissionInfo.at(i)->SetText(TextOf(stats, MISSIONS[i], STAT_TARGET::GROUP, true));
    // The label after the five of MISSIONS, so the list needs at least six.
    labelMissionInfo.at(std::size(MISSIONS))
        ->SetText(Global::UI::Data().GetStatsStringFloat(STAT_TARGET::GROUP, MISSION_STAT_UP, STATS_UNIT_TYPE::WEAPON,
                                                         ValueOf(stats, MISSION_STAT_UP)));
}
