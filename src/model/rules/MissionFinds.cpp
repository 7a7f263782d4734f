/*
 * Turns a mission's raw finds into totals, one entry for each kind of reward that can be summed.
 * The finds are first copied with weapons reduced to their grade, because the reward table speaks
 * of grades and not of single weapons. The possible rewards, read from the mission's rows, then
 * set the order and act as a filter.
 */
#include "model/rules/MissionFinds.h"

#include <ranges>

#include "core/enums/REWARD_TYPE.h"
#include "model/rules/MissionUtil.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CMission.h"

namespace App::Data {
namespace {

using enum Enum::REWARD_TYPE;
using Enum::REWARD_TYPE;
using Net::RewardItem;
using Net::RewardList;

// For these types the value plays no part in the comparison: two entries of one type are the same
// thing, and their counts may be added.
constexpr REWARD_TYPE AMOUNTS[] = {STONE,
                                   DIAMOND,
                                   GOLD,
                                   DUNGEON_TICKET,
                                   PVP_TICKET,
                                   PVP_COIN,
                                   RAID_POINT,
                                   GOODNIGHT_TICKET,
                                   WEAPON_TRANS_TICKET,
                                   REBORN_TICKET,
                                   MAP_TICKET,
                                   MISSION_BOX_TICKET,
                                   MISSION_COIN,
                                   MISSION_RESET_TICKET,
                                   RETURN_USER_KARMA};

bool IsBetween(int type, REWARD_TYPE first, REWARD_TYPE last) {
    return type >= static_cast<int>(first) && type <= static_cast<int>(last);
}

// Heroes, costumes and the like are never summed up.
bool IsSameThing(const RewardItem& a, const RewardItem& b) {
    if (a.type != b.type) return false;
    const auto type = static_cast<REWARD_TYPE>(a.type);
    if (type == ARMS || type == ARMS_BOX) return a.value == b.value;
    return std::ranges::count(AMOUNTS, type) > 0 || IsBetween(a.type, MINE_TICKET, CAVE_STONE) ||
           IsBetween(a.type, EVENT_COIN_1, EVENT_COIN_11);
}

// The last one wins.
Ref<RewardItem> FindSame(const RewardList& list, const RewardItem& wanted) {
    for (const Ref<RewardItem>& item : list | std::views::reverse)
        if (IsSameThing(*item, wanted)) return item;
    return nullptr;
}

// A weapon without a row has grade 0.
int GradeOf(int weapon) {
    const auto row = Table::Reader().Arms.Find(weapon);
    return row ? row.RealGrade() : 0;
}

// Makes new entries, so that adding up the counts later leaves the mission's own records as they
// were. Missing entries are dropped here, since the comparisons that follow read each one.
RewardList ByGrade(const RewardList& finds) {
    RewardList found;
    for (const Ref<RewardItem>& find : finds)
        if (find)
            found.push_back(Make<RewardItem>(
                find->type, find->count, find->type == static_cast<int>(ARMS) ? GradeOf(find->value) : find->value));
    return found;
}

// The count of 0 is only a placeholder: these entries are compared by type and value. Of rewards
// that are the same thing the first is kept, and a mission without a row gives an empty list.
RewardList Possible(const Net::SoloMission& mission) {
    RewardList possible;
    const auto row = Table::Reader().Mission.Find(mission.missionTableIndex);
    if (!row) return possible;
    for (const auto reward : MissionUtil::GetMissionRewardData(row.MissionRewardID())) {
        const auto item = Make<RewardItem>(reward.RewardType(), 0, reward.RewardValue());
        if (!FindSame(possible, *item)) possible.push_back(item);
    }
    return possible;
}

}  // namespace

RewardList SumOfFinds(const Net::SoloMission& mission, const RewardList& finds) {
    const RewardList found = ByGrade(finds);
    RewardList totals;
    for (const Ref<RewardItem>& kind : Possible(mission)) {
        for (const Ref<RewardItem>& find : found) {
            // Type and value must both match, so a find that the reward table does not list is
            // left out of the totals.
            if (find->type != kind->type || find->value != kind->value) continue;
            if (const auto total = FindSame(totals, *find))
                total->count += find->count;
            else
                totals.push_back(find);
        }
    }
    return totals;
}

// Needs a mission that has its missionInfo. The list is cut in a copy: of 5 finds, 3 chances keep
// the first 3, 9 chances keep all 5, and a negative number keeps none.
RewardList FindsAfter(const Net::SoloMission& mission, int chances) {
    RewardList finds = mission.missionInfo->rewardList;
    finds.resize(std::min<size_t>(finds.size(), std::max(0, chances)));
    return SumOfFinds(mission, finds);
}

}  // namespace App::Data
