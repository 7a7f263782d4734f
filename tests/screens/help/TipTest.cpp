/*
 * Checks which lesson the tip names for a given account, and at which stages it comes due. An
 * account comes as JSON and is decoded into the fixture's own; then the user and the tip are
 * initialised, in that order. ShowTipAlarm puts up the text that is read back, while CheckTipAlarm
 * is asked after the stage number of the recorded battle has been set.
 */
#include <gmock/gmock.h>

#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/user/User.h"
#include "screens/help/TipAlarmPanel.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

class Tips : public ServerTest {
protected:
    // Lessons for all maps, the story map, and the first two planets in their own numbers.
    Tips() {
        TestTables::UseWorld({{"Tutorial", R"([
            {"Index": 1, "MapID": 0, "RewardConditionStage": 900, "RewardNotice": "first", "TutoConditionReborn": 9},
            {"Index": 2, "MapID": 1, "RewardConditionStage": 60, "RewardNotice": "story later", "TutoConditionDelay": 10},
            {"Index": 3, "MapID": 1, "RewardConditionStage": 40, "RewardNotice": "story", "TutoConditionDelay": 10,
             "TutoConditionStage": 5},
            {"Index": 4, "MapID": 3, "RewardConditionStage": 30, "RewardNotice": "second map"},
            {"Index": 5, "MapID": 2, "RewardConditionStage": 30, "RewardNotice": "third map"},
            {"Index": 6, "MapID": 1, "RewardConditionStage": 50, "RewardConditionReborn": 1, "RewardNotice": "returned"}
        ])"}});
    }
    void Play(const std::string& accountMembers) {
        Json::DecodeInto(accountMembers, *account);
        Global::Data::User().Init(account);
        tip->Init();
    }
    std::string Shown() {
        tip->ShowTipAlarm();
        const auto labels = NodePath("TipAlarmPanel/Label").Shown();
        return labels.empty() ? "" : labels[0]->Get<Label>()->GetText();
    }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    // Made before the constructor's body has put in the Tutorial rows, since member initialisers
    // run first. Play calls Init later, when the rows are there.
    const Ref<TipAlarmPanel> tip = Instantiate("UI/TipAlarmPanel", Global::UI::Panel().UIRoot())->Get<TipAlarmPanel>();
};

// Of the map's lessons whose terms are met, the lowest RewardConditionStage above maxLv wins. At
// maxLv 20 that is 40, "story"; at 45 it is 60, and once a return has opened the lesson at 50,
// that one.
TEST_F(Tips, TheNearestLessonOfTheMapIsToldUntilItIsDone) {
    const struct {
        const char *account, *told;
    } cases[] = {
        {R"({"maxLv": 20, "stage": 20, "tutorial": []})", "story"},
        {R"({"maxLv": 3, "stage": 3})", "story later"},  // "story" begins at stage 5
        {R"({"maxLv": 45, "stage": 20})", "story later"},
        {R"({"maxLv": 20, "stage": 20, "tutorial": [3]})", "story later"},
        {R"({"maxLv": 45, "tutorial": [], "reborn": {"count": 1}})", "returned"},
        {R"({"maxLv": 70})", "first"},  // nothing else is left
        {R"({"maps": [{"mapID": 2, "state": 1, "maxLv": 5, "stage": 5, "reborn": {"count": 0}}]})", "second map"},
        {R"({"maps": [{"mapID": 3, "state": 1, "maxLv": 5, "stage": 5, "reborn": {"count": 0}}]})", "third map"},
    };
    for (const auto& [account, told] : cases) {
        Play(account);
        EXPECT_EQ(Shown(), told) << account;
    }
}

TEST_F(Tips, ItIsDueWheneverSoManyStagesHavePassed) {
    Play(R"({"maxLv": 20, "stage": 20, "tutorial": []})");
    // The expected answers go by whole tens, not by ten stages since the last tip: 9 is still in
    // the first ten, 19 in the second, and 20 already opens the third, though the tip was shown at
    // 19.
    const auto isDueAt = [&](int stage) {
        battle.stageNo = stage;
        return tip->CheckTipAlarm();
    };
    EXPECT_FALSE(isDueAt(9));
    EXPECT_TRUE(isDueAt(19));
    tip->ShowTipAlarm();
    EXPECT_FALSE(isDueAt(19));
    EXPECT_TRUE(isDueAt(20));
    tip->ShowTipAlarm();
    EXPECT_FALSE(isDueAt(21));
    // Nothing closes the tip here; it has to go by itself.
    Loop::Run(11);
    EXPECT_FALSE(tip->GetNode()->IsActive());
}

}  // namespace
