/*
 * Works out which tutorial missions the player sees and whether each can be claimed, from the
 * account's returns, stages and list of claimed missions. StateOf is the gate that brings the
 * other checks together. Take adds to the list that IsClaimed reads, and so also opens the
 * missions that require the one just claimed.
 */
#include "model/rules/TutorialMissions.h"

#include "core/enums/STORY_MAP.h"
#include "model/user/User.h"

namespace App::Data::TutorialMissions {

using Global::Data::User;

namespace {

// The missions number the first two planets the other way round.
int PlayedMap() {
    const int played = User().CurrentPlayingMapId();
    return played == 2 ? 3 : played == 3 ? 2 : played;
}

}  // namespace

Progress ProgressOf(TBL::Data::CTutorial mission) {
    if (mission.MapID() == Enum::ANY_MAP) return {User().AllSumRebornCount(), User().highMaxLv()};
    if (mission.MapID() == Enum::STORY_MAP) return {User().ScenarioReborn()->count, User().ScenarioMaxLv()};
    // The mission's own map is not passed on here, so for a planet's mission the numbers only mean
    // something once IsOfPlayedMap has agreed, as StateOf makes sure first.
    return {User().Reborn()->count, User().MaxLv()};
}

bool IsOfPlayedMap(TBL::Data::CTutorial mission) {
    return mission.MapID() == Enum::ANY_MAP || mission.MapID() == PlayedMap();
}

bool IsClaimed(int index) {
    return std::ranges::count(User().Tutorial(), index) > 0;
}

std::optional<State> StateOf(TBL::Data::CTutorial mission) {
    if (!IsOfPlayedMap(mission)) return std::nullopt;
    if (mission.ReqTutorialID() != 0 && !IsClaimed(mission.ReqTutorialID())) return std::nullopt;
    const Progress progress = ProgressOf(mission);
    // Stands before the check for a claim, so even a claimed mission stays hidden while the
    // returns fall short. A mission that asks for 2 returns shows from the second one on.
    if (progress.returns < mission.RewardConditionReborn()) return std::nullopt;
    if (IsClaimed(mission.Index())) return State::CLAIMED;
    return progress.stage >= mission.RewardConditionStage() ? State::CLAIMABLE : State::OPEN;
}

void Take(int index, const Net::TutorialSet::Ack& ack) {
    // Nothing here looks for duplicates: call it once for each granted claim.
    User().Tutorial().push_back(index);
    if (ack.boxID > 0) User().AddBoxInven(ack.boxID, 1, 0);
}

}  // namespace App::Data::TutorialMissions
