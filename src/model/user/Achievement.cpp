/*
 * Writes the counts of a reply into the account's achievements and raises one event if anything
 * can be claimed, however many achievements are ready. Tutorial rewards are looked at only when no
 * achievement is ready and no map is being played. Nothing is stored before the account is loaded.
 */
#include "model/user/Achievement.h"

#include "core/log/AppLogger.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CAchievement.h"
#include "tables/rows/CTutorial.h"

namespace App::Achievement {
namespace {

constexpr int FIRST_TUTORIAL = 1;

// True when the achievement's next level is reached.
bool Store(Net::AchievementMap& achievements, int id, int count) {
    Ref<Net::Achievement> record = achievements.GetOr(id);
    if (!record) {
        record = Make<Net::Achievement>();
        record->idx = id;
        achievements.Add(id, record);
    }
    record->value = count;
    const auto row = Table::Reader().Achievement.Find(id);
    // The present level is the index of the next target: at level 2, the count must reach
    // AchLevel(2). The smaller of the two limits keeps that index inside the list of targets.
    return row && record->level < std::min(row.MaxLevel(), row.AchLevelLength()) &&
           count >= row.AchLevel(record->level);
}

// Asked on the story map only, so every map but "any" (0) means that one.
bool HasTutorialReward(const Data::User& user) {
    for (const auto [index, row] : Table::Reader().Tutorial) {
        const int stage = row.MapID() == 0 ? user.highMaxLv() : user.ScenarioMaxLv();
        const int returns = row.MapID() == 0 ? user.AllSumRebornCount() : user.ScenarioReborn()->count;
        if (index == FIRST_TUTORIAL || returns < row.RewardConditionReborn() || stage < row.RewardConditionStage())
            continue;
        // The user's list holds the tutorials already claimed; one that meets its conditions and
        // is absent there is enough.
        if (!std::ranges::count(user.Tutorial(), index)) return true;
    }
    return false;
}

}  // namespace

void OnEvent(const Net::StringMap<int>& achieves) {
    Data::User& user = Global::Data::User();
    if (!user.IsLoaded()) return;
    try {
        bool claimable = false;
        // `|=` still calls Store after a hit, so every count is stored; `||` would drop those
        // after the first claimable one.
        for (const auto& [id, count] : achieves) claimable |= Store(user.Achievements(), static_cast<int>(id), count);
        if (claimable || (!user.IsPlayingMap() && HasTutorialReward(user))) user.OnAchienement();
    } catch (const std::exception& error) {
        AppLogger::OnException(error);
    }
}

}  // namespace App::Achievement
