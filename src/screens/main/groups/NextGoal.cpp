/*
 * Chooses the one sentence that tells the player what to aim for. NextGoalText first tries the
 * goals that can be acted on at once, returning at the first that fits, so the order of its checks
 * is their priority. If none fits, helper functions gather the goals that lie ahead as pairs of
 * text and stage, those already reached are dropped and the nearest is named. Everything is worked
 * out anew from the user, the battle mode and the tables at each call.
 */
#include "screens/main/groups/NextGoal.h"

#include <algorithm>

#include "battle/managers/Battle.h"
#include "core/enums/REWARD_TYPE.h"
#include "core/enums/STORY_MAP.h"
#include "engine/base/Text.h"
#include "model/rules/MapRules.h"
#include "model/rules/PartyLevel.h"
#include "model/rules/Places.h"
#include "model/rules/StartDashSteps.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/rows/CAccountLv.h"
#include "tables/rows/CArmsBox.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CMapReward.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Alarms.h"
#include "ui/helpers/Sales.h"

namespace {

using Global::Data::User;

// The key of a text with a place for the stage, and the stage at which the goal counts as reached.
struct Goal {
    const char* text;
    int stage;
};

// One row with a character the player does not own is enough, and of each row just the first
// ClassType is looked at. An unknown box brings nobody.
bool BringsNewFriend(int boxId) {
    const auto* rows = Table::GenData().ArmBox.GetBox(boxId);
    return rows && std::ranges::any_of(*rows, [](const TBL::Data::CArmsBox& row) {
               return row.EventType() == static_cast<int>(App::Enum::REWARD_TYPE::CHARACTER) &&
                      row.ClassTypeLength() > 0 && !User().CharacterInven().Contains(row.ClassType(0));
           });
}

// Friends wait behind a won stage of a certain run.
void AddFriends(std::vector<Goal>& goals) {
    for (const auto& [stage, rows] : Table::GenData().MapReward1)
        for (const TBL::Data::CMapReward& row : rows)
            if (row.Reborn() == User().ScenarioReborn()->count && BringsNewFriend(row.BoxID()))
                goals.push_back({"UI_GOAL_FRIEND", stage + 1});
}

void AddHeroesForHire(std::vector<Goal>& goals) {
    for (const auto [id, row] : Table::Reader().Character)
        if (row.PriceCash() > 0 && !User().CharacterInven().Contains(id) &&
            row.SaleConditionReborn() <= User().ScenarioReborn()->count && !Util::MayHire(id))
            goals.push_back({"UI_GOAL_HIRE", row.SaleConditionStage() + 1});
}

void AddPresent(std::vector<Goal>& goals) {
    using namespace App::Data::StartDashSteps;
    for (const Step& step : Of(User().CurrentPlayingMapId()))
        if (step.state == State::AHEAD) goals.push_back({"UI_GOAL_PRESENT", step.row.Stage()});
}

const char* UnvisitedPlace() {
    using enum App::Data::SpecialPlace;
    // The order of this list decides which place is named when several are new.
    constexpr std::pair<App::Data::SpecialPlace, const char*> PLACES[] = {{DUNGEON, "UI_Menu_3"},
                                                                          {TOWER, "UI_Menu_2"},
                                                                          {DUELS, "UI_Menu_1"},
                                                                          {MINE, "UI_MINE_TITLE"},
                                                                          {CAVES, "UI_Cave_Title"}};
    for (const auto& [place, name] : PLACES)
        if (App::Data::IsNew(place)) return name;
    return nullptr;
}

// Every run leads farther than the last, so a party that is stuck before needs levels. Whoever goes home too soon has
// nothing new for days.
bool IsWorthGoingHome(int stage) {
    constexpr double SHARE_OF_BEST = 0.95;
    // With a record of 1000, going home is worthwhile from stage 950 on.
    return stage >= User().MaxLv() * SHARE_OF_BEST;
}

// What a new run begins with.
std::string FirstThing(int stage, bool isFirstRun) {
    // An empty result means there is nothing to tell, and the caller goes on to the goals ahead.
    // In the first run that is all but the finished lesson; in later runs a new place is named up
    // to stage 12.
    constexpr int FIRST_STAGES = 12;
    if (isFirstRun) {
        const bool isTold = User().Tutorial().empty() && Global::Notifier().TutoNotify();
        return isTold ? Util::UIText("UI_GOAL_LESSON") : "";
    }
    const char* place = stage <= FIRST_STAGES ? UnvisitedPlace() : nullptr;
    return place ? Text::Format(Util::UIText("UI_GOAL_PLACE"), Util::UIText(place)) : "";
}

}  // namespace

std::string NextGoalText(int stage, int lostStage) {
    const int wayHome = Global::Notifier().RebornMinStage();
    const bool isStory = User().CurrentPlayingMapId() == App::Enum::STORY_MAP;
    const bool isFirst = isStory && User().ScenarioReborn()->count == 0;
    App::Game::GameMode& mode = *Global::Manager::Battle().Now();
    const bool isRaging = mode.PartyRage().value_or(0) > 0, canRage = mode.RageCount() > 0;
    // Stuck means beaten somewhere, with no rage running or left to use, and close enough to the
    // record for a return to pay.
    const bool isStuck = lostStage > 0 && !canRage && !isRaging && IsWorthGoingHome(stage);
    const int farthest = std::max(stage, User().FarthestStage());  // a lost fight closes nothing
    // In the first run of the story an open way home is enough; later the party must be stuck as
    // well.
    if (farthest >= wayHome && (isFirst || isStuck)) return Util::UIText("UI_GOAL_HOME_OPEN");
    // The flames wait while the helper brings a box.
    if (stage == lostStage && canRage && !isRaging && !mode.IsBonusStage()) return Util::UIText("UI_GOAL_RAGE");

    std::vector<Goal> goals{{"UI_GOAL_HOME", wayHome}};
    // The last party level has no next row, so it adds no goal.
    if (const int next = User().PartyLv() + 1; Table::Reader().AccountLv.Contains(next)) {
        const int first = App::Data::PartyLevel::FirstStage(next);
        // A level needs its own stage and an open way home. With 80 and 100 for these, stage 90 is
        // not enough but 100 is.
        if (farthest >= std::max(first, wayHome)) return Util::UIText("UI_GOAL_LEVEL_OPEN");
        // A level beyond the last stage of this map cannot be reached here and is not offered.
        if (first <= App::Data::MapRules::LastStage(User().CurrentPlayingMapId()))
            goals.push_back({"UI_GOAL_LEVEL", first});
    }
    if (farthest < wayHome) {
        // Later only the dot on the heroes' button tells of it.
        if (!isFirst && std::ranges::any_of(User().Slots(), Util::CheckNextGradeAlarm))
            return Util::UIText("UI_GOAL_GRADE");
        if (const std::string first = FirstThing(stage, isFirst); !first.empty()) return first;
    }

    if (isStory) {
        AddFriends(goals);
        AddHeroesForHire(goals);
    }
    AddPresent(goals);
    // A goal at the farthest stage is already reached: at 60, a goal of 60 goes and one of 61
    // stays.
    std::erase_if(goals, [=](const Goal& goal) { return goal.stage <= farthest; });
    // Of goals at the same stage the one added first wins, so the way home comes before a level,
    // and a level before friends, hires and presents.
    const auto nearest = std::ranges::min_element(goals, {}, &Goal::stage);
    // The way home is in the list from the start, so an empty list means that it has been reached
    // too.
    return nearest == goals.end() ? Util::UIText("UI_GOAL_HOME_OPEN")
                                  : Text::Format(Util::UIText(nearest->text), nearest->stage);
}
