#include "model/rules/StartDashSteps.h"

#include "core/enums/STORY_MAP.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "tables/Tables.h"

namespace App::Data::StartDashSteps {

using Enum::LAST_MAP, Enum::STORY_MAP;
using Global::Data::User;

namespace {

struct Progress {
    int stage = 0;  // the best ever
    int returns = 0;
    int thisRun = 0;  // the best since the last return
    int lastRun = 0;  // where that return was made
};

// A row without a map counts for the story.
Progress ProgressFor(const TBL::Data::CStartDash& row) {
    if (row.MapID() <= STORY_MAP)
        return {User().ScenarioMaxLv(), User().ScenarioReborn()->count, User().data->nowMax + 1,
                User().ScenarioReborn()->lastStage};
    const auto planet = User().GetMapData(row.MapID());
    if (!planet) return {};
    const Net::Account::Reborn home = planet->reborn ? *planet->reborn : Net::Account::Reborn();
    return {planet->maxLv, home.count, planet->nowMax + 1, home.lastStage};
}

State StateOf(const TBL::Data::CStartDash& row, int place, int fetched) {
    const bool isAchieved = IsAchieved(row);
    if (place < fetched) return State::FETCHED;
    if (isAchieved) return place == fetched ? State::DUE : State::ACHIEVED;
    return ProgressFor(row).stage >= row.Stage() ? State::REACHED : State::AHEAD;
}

}  // namespace

bool IsAdmitted(const TBL::Data::CStartDash& row) {
    const int forState = row.ConditionUserType();
    return forState < 1 || forState > 3 || forState == static_cast<int>(User().AccountState());
}

bool IsAchieved(const TBL::Data::CStartDash& row) {
    const Progress progress = ProgressFor(row);
    int reachedAt = Notifier::GetStartDashRebornCount(row.ID());
    if (progress.stage < row.Stage()) {
        // The server may never have heard of the stage that was noted.
        if (reachedAt >= 0) Notifier::SetStartDashRebornCount(row.ID(), -1);
        return false;
    }
    if (reachedAt < 0 || reachedAt > progress.returns) {
        // Perhaps it was reached on another device, or the account was begun anew. A stage of the last run, or a best
        // one that this run has yet to come to, and all before it, were reached before the last return.
        const bool wasBefore = progress.lastRun >= row.Stage() || progress.thisRun < progress.stage;
        reachedAt = wasBefore ? std::max(progress.returns - 1, 0) : progress.returns;
        Notifier::SetStartDashRebornCount(row.ID(), reachedAt);
    }
    return progress.returns > reachedAt;
}

std::vector<Step> Of(int mapId) {
    const auto taken = User().StartDash().GetOr(mapId);
    std::vector<Step> steps;
    for (const auto [id, row] : Table::Reader().StartDash)
        if (row.MapID() == mapId && IsAdmitted(row))
            steps.push_back({row, StateOf(row, static_cast<int>(steps.size()), taken ? taken->step : 0)});
    return steps;
}

size_t NextOf(const std::vector<Step>& steps) {
    return static_cast<size_t>(std::ranges::count(steps, State::FETCHED, &Step::state));
}

bool IsAnyLeft() {
    for (int map = STORY_MAP; map <= LAST_MAP; ++map)
        if (const auto steps = Of(map); NextOf(steps) < steps.size()) return true;
    return false;
}

}  // namespace App::Data::StartDashSteps
