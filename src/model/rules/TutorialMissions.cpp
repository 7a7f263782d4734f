#include "model/rules/TutorialMissions.h"

#include "core/enums/STORY_MAP.h"
#include "model/user/User.h"

namespace App::Data::TutorialMissions {

using Global::Data::User;

namespace {

constexpr int ANY_MAP = 0;

struct Progress {
    int returns, stage;
};

Progress ProgressOn(int map) {
    if (map == ANY_MAP) return {User().AllSumRebornCount(), User().highMaxLv()};
    if (map == Enum::STORY_MAP) return {User().ScenarioReborn()->count, User().ScenarioMaxLv()};
    return {User().Reborn()->count, User().MaxLv()};
}

// The missions number the first two planets the other way round.
int PlayedMap() {
    const int played = User().CurrentPlayingMapId();
    return played == 2 ? 3 : played == 3 ? 2 : played;
}

bool IsClaimed(int index) {
    return std::ranges::count(User().Tutorial(), index) > 0;
}

}  // namespace

std::optional<State> StateOf(TBL::Data::CTutorial mission) {
    if (mission.MapID() != ANY_MAP && mission.MapID() != PlayedMap()) return std::nullopt;
    if (mission.ReqTutorialID() != 0 && !IsClaimed(mission.ReqTutorialID())) return std::nullopt;
    const Progress progress = ProgressOn(mission.MapID());
    if (progress.returns < mission.RewardConditionReborn()) return std::nullopt;
    if (IsClaimed(mission.Index())) return State::CLAIMED;
    return progress.stage >= mission.RewardConditionStage() ? State::CLAIMABLE : State::OPEN;
}

void Take(int index, const Net::TutorialSet::Ack& ack) {
    User().Tutorial().push_back(index);
    if (ack.boxID > 0) User().AddBoxInven(ack.boxID, 1, 0);
}

}  // namespace App::Data::TutorialMissions
