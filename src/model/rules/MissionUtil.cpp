/*
 * Holds the arithmetic of missions, from a hero's stat to points and from time under way to
 * chances, and takes the server's answers into the user's data. Points a minute times the time
 * gives the work done, and the mission's target divides that into chances. Progress puts these
 * together for a party that is out, reading the server clock once. The Take functions at the end
 * replace or change the user's lists, which HeroesOut and HeroesAtHome read afresh on each call.
 */
#include "model/rules/MissionUtil.h"

#include <cmath>

#include "core/enums/MissionState.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "model/rules/ArmBox.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMission.h"

namespace MissionUtil {
namespace {

// Type is a column and not the table's key, so the rows have to be searched one by one.
template <class View>
View FirstOfType(const TBL::IntMap<View>& table, int type) {
    for (const auto [id, row] : table)
        if (row.Type() == type) return row;
    return View();
}

// Exact halves go toward zero.
double ToTwoDecimals(double value) {
    // 0.125 becomes 12.5 - 0.5 = 12 and so 0.12, while 0.126 becomes 12.1, is raised to 13 and
    // gives 0.13.
    return (value >= 0 ? std::ceil(value * 100 - 0.5) : std::floor(value * 100 + 0.5)) / 100;
}

float DoneAfter(const SoloMission& mission, int64_t seconds) {
    return static_cast<float>(seconds) * (mission.missionInfo->performancePerMin / 60);
}

}  // namespace

// Grades count from 1 and the letters from 0: grade 1 is D and grade 5 is S.
std::string GetMissionGradeString(int grade) {
    constexpr std::string_view LETTERS = "DCBAS";
    return grade < 1 || grade > std::ssize(LETTERS) ? "" : std::string(1, LETTERS[grade - 1]);
}

TBL::Data::CMissionInfo GetMissionInfo(int type) {
    return FirstOfType(Table::Reader().MissionInfo, type);
}

TBL::Data::CMissionText GetMissionText(int type) {
    return FirstOfType(Table::Reader().MissionText, type);
}

std::vector<TBL::Data::CMissionReward> GetMissionRewardData(int rewardId) {
    auto rows = Table::Reader().MissionReward.Values();
    std::erase_if(rows, [rewardId](const auto& row) { return row.RewardID() != rewardId; });
    return rows;
}

// The default is added after the rounding, so a stat of 0 still earns it.
float CalculateStat(App::Enum::STATS type, float value) {
    float points = value;
    switch (type) {
        using enum App::Enum::STATS;
        case HP:
        case ATK:
        case DEF:
        case MDEF: {
            const double base = Table::Const("Mission_PerfGen_ADH_LogBase");
            // The quotient is the logarithm to the table's base: with base 2, a stat of 8 would
            // give 3 points. There is no logarithm of 0 or less, so those give 0.
            points = value > 0 ? static_cast<float>(std::log(static_cast<double>(value)) / std::log(base)) : 0;
            break;
        }
        case ATTDELAY:
        case MOVSPD: points = Table::Const("Mission_PerfGen_SPD_Ratio") * value; break;
        default: break;
    }
    return static_cast<float>(ToTwoDecimals(points)) + Table::Const("Mission_PerfGen_Default");
}

// The target depends on the number of places, not on the heroes sent; the row's columns count from
// 0, hence the - 1.
int TargetOf(const SoloMission& mission) {
    const auto row = Table::Reader().Mission.Find(mission.missionTableIndex);
    return row ? std::max(0, row.TargetValue(mission.maximumCharacterParticipation - 1)) : 0;
}

// The table has minutes, the callers count in seconds.
int64_t LongestTime() {
    return ToInt64(Table::Const("Mission_Time_Max") * 60);
}

// Chances are whole ones; a mission without a target has none, which also avoids dividing by 0.
int ChancesAfter(const SoloMission& mission, int64_t seconds) {
    const int target = TargetOf(mission);
    return target == 0 ? 0 : FloorToInt(DoneAfter(mission, seconds) / static_cast<float>(target));
}

std::vector<int> HeroesOut() {
    std::vector<int> out;
    for (const auto& mission : Global::Data::User().Missions())
        if (mission->state == App::Enum::MissionState::Started && mission->missionInfo)
            out.insert(out.end(), mission->missionInfo->characters.begin(), mission->missionInfo->characters.end());
    return out;
}

std::vector<int> HeroesAtHome() {
    const std::vector<int> out = HeroesOut();
    std::vector<int> home;
    for (const auto& [idx, hero] : Global::Data::User().CharacterInven())
        if (std::ranges::count(out, idx) == 0) home.push_back(static_cast<int>(idx));
    return home;
}

// Needs a mission that has begun, as its missionInfo is read unchecked. A start that lies ahead of
// the clock counts as 0 seconds.
Progress::Progress(const SoloMission& mission) : target(TargetOf(mission)) {
    const int64_t passed = Global::Utils().Secs() - mission.missionInfo->begin;
    seconds = std::clamp<int64_t>(passed, 0, LongestTime());
    isOver = passed >= LongestTime();
    share = static_cast<float>(seconds) / static_cast<float>(LongestTime());
    // Work of 130 at a target of 50 makes 2 chances and 30 toward the next. The work is taken from
    // the limited seconds, so nothing is added once the time is full.
    chances = ChancesAfter(mission, seconds);
    if (target > 0) towardNext = ToInt(std::fmod(DoneAfter(mission, seconds), static_cast<float>(target)));
}

}  // namespace MissionUtil

namespace App::Data {

using Global::Data::User;

void Take(const Net::GuildMissionList::Ack& ack) {
    User().SetGuildMissions(ack.guildMissionList);
    User().SetMissions(ack.newMissionList);
}

void Take(const Net::SoloMissionStart::Ack& ack, int64_t mission) {
    User().SetMissionStarted(mission, ack.missionInfo);
}

// The coins are set to the server's figure after the rewards have been applied, so that this
// figure stands whatever the list held. An answer without coins leaves them alone.
void Take(const Net::SoloMissionEnd::Ack& ack, int64_t mission) {
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
    if (ack.missionCoin) User().Assets()[Enum::ASSET::MISSION_COIN]->SetCost(ack.missionCoin->value);
    User().RemoveMission(mission);
}

void Take(const Net::SoloMissionRenewal::Ack& ack) {
    User().ResetMissions(ack.newMissionList);
    User().MissionResetTicket()->Set(*ack.missionResetTicket);
}

}  // namespace App::Data
