/*
 * Builds small worlds of daily quests and checks what their screen lists, in which order, and what
 * a claim does to it. Open writes the tables and the client's progress, while ServerHas writes the
 * server's progress apart from it, so a test can let the two differ. A test that claims has to
 * fill both, because the claim is decided by the server and the screen then shows the server's
 * state.
 */
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Button.h"
#include "model/user/User.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using enum App::Enum::UI_PANEL;
using Lines = std::vector<std::string>;

class Quests : public ServerTest {
protected:
    // Quests 1, 2, 3 ... of these rows, on boards that list them in some order.
    void Open(const std::string& rows, const std::vector<std::string>& boards, const std::string& progress) {
        // The boards are numbered from 0 by the rows already there: "[1, 2]" and "[2, 3]" become
        // Index 0 and 1.
        std::vector<std::string> boardRows;
        for (const std::string& board : boards)
            boardRows.push_back("{\"Index\":" + std::to_string(boardRows.size()) + ",\"QuestList\":" + board + "}");
        const std::string maps = R"([{"MapID": 1, "Name": "Road"}, {"MapID": 3, "Name": "Star"}])";
        // The tables have to stand before the user and the panel are made, as both read them.
        TestTables::UseWorld({{"DailyQuest", rows},
                              {"MapData", maps},
                              {"DailyQuestBoard", "[" + Text::Join(boardRows, ",") + "]"}});
        user.Init(account);
        // Laid over the client's copy alone; the server doesn't learn of it.
        Json::DecodeInto("{\"dailyQuest\":" + progress + "}", *user.data);
        panels.ShowPanel(DAILY_QUEST_PANEL);
        Loop::Run(1);
    }
    void ServerHas(const std::string& progress) {
        server.Edit([&](Practice::Player& player) {
            // Cleared first, so that quests the account came with don't mix with the given ones.
            player.account->dailyQuest.Clear();
            Json::DecodeInto("{\"dailyQuest\":" + progress + "}", *player.account);
        });
    }
    // Takes the topmost quest, as [1] is the first match, and closes the reward's panel again so
    // that the list can be read afterwards.
    void ClaimTheFirst() {
        NodePath("QuestItem[1]/buttonReceive").Shown().at(0)->Get<Button>()->OnClick();
        EXPECT_TRUE(StepUntil([&] { return panels.IsOpen(REWARD_INFO_PANEL); }));
        Loop::Run(0.5);
        panels.BackBtnCtrl();
        Loop::Run(0.5);
    }
    // The texts come in the order of the nodes, so comparing the result also checks the sorting.
    static Lines Read(const std::string& path) {
        Lines texts;
        for (const Ref<Node>& node : NodePath(path).Shown()) texts.push_back(node->GetBelow<Label>()->GetText());
        return texts;
    }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(Quests, TheirTextAndGoalDependOnTheirKind) {
    // Progress is value1 = 1 and value2 = 70 throughout. With ReqValueType 1, types 3 and 17 take
    // 70 as their goal instead of ReqValue, while types 15 and 6 keep the 4 in the text and count
    // to 1. Without a Type2 the name in type 16 stays empty, which gives ", 4".
    const struct {
        const char *row, *text, *progress;
    } cases[] = {
        {R"("Type": 3, "Desc": "{0}, {1}", "Type2": 0, "ReqValue": 2)", "Road, 2", "1 / 2"},
        {R"("Type": 3, "Desc": "{0}, {1}", "Type2": 3, "ReqValue": 2, "ReqValueType": 1)", "Star, 70", "1 / 70"},
        {R"("Type": 7, "Desc": "{0}, {1}", "Type2": 3, "ReqValue": 4)", "Epic weapon, 4", "1 / 4"},
        {R"("Type": 15, "Desc": "{0}, {1}", "Type2": 6, "ReqValue": 4, "ReqValueType": 1)", "Holy, 4", "1 / 1"},
        {R"("Type": 16, "Desc": "{0}, {1}", "ReqValue": 4)", ", 4", "1 / 4"},
        {R"("Type": 17, "Desc": "{0}", "ReqValue": 4, "ReqValueType": 1)", "70", "1 / 70"},
        {R"("Type": 6, "Desc": "{0}", "ReqValue": 4, "ReqValueType": 1)", "4", "1 / 1"},
    };
    for (const auto& each : cases) {
        Open(R"([{"Index": 1, "RewardBoxID": 101, )" + std::string(each.row) + "}]", {"[1]"},
             R"({"1": {"state": 1, "value1": 1, "value2": 70}})");
        EXPECT_EQ(Read("QuestItem/labelDesc"), Lines{each.text}) << each.row;
        EXPECT_EQ(Read("QuestItem/labelProgress"), Lines{each.progress}) << each.row;
        // The next case brings new tables, so the panel is closed and built afresh from them.
        panels.CloseAllSubPanel();
    }
}

TEST_F(Quests, ThoseToBeClaimedStandOnTopAndDoneOnesAtTheBottom) {
    Open(
        R"([{"Index": 1, "Desc": "a", "ReqValue": 1, "RewardBoxID": 101}, {"Index": 2, "Desc": "b", "ReqValue": 1, "RewardBoxID": 101},
             {"Index": 3, "Desc": "c", "ReqValue": 1, "RewardBoxID": 101}, {"Index": 4, "Desc": "d", "ReqValue": 1, "RewardBoxID": 101}])",
        {"[4, 2, 1, 3]"},
        R"({"1": {"state": 1, "value1": 1}, "2": {"state": 1}, "3": {"state": 1, "value1": 1}, "4": {}})");
    // 1 and 3 have reached their value and come first, the later one on the board before the
    // earlier; 2 is still open, and 4, without a state, counts as done.
    EXPECT_EQ(Read("QuestItem/labelDesc"), (Lines{"c", "a", "b", "d"}));
}

constexpr const char* THREE = R"([{"Index": 1, "Desc": "a", "ReqValue": 1, "RewardBoxID": 101, "RewardBoxCount": 1},
    {"Index": 2, "Desc": "b", "ReqValue": 1, "RewardBoxID": 101, "RewardBoxCount": 1},
    {"Index": 3, "Desc": "c", "ReqValue": 1, "RewardBoxID": 101, "RewardBoxCount": 1}])";

TEST_F(Quests, AClaimLeavesTheOthersInTheirOrder) {
    const std::string ready = R"({"1": {"state": 1, "value1": 1}, "2": {"state": 1, "value1": 1},
                                  "3": {"state": 1, "value1": 1}})";
    ServerHas(ready);
    Open(THREE, {"[1, 2, 3]"}, ready);
    ClaimTheFirst();
    // All three were ready and stood as c, b, a, so c was claimed. It drops to the bottom, and b
    // and a keep their order.
    EXPECT_EQ(Read("QuestItem/labelDesc"), (Lines{"b", "a", "c"}));
}

TEST_F(Quests, AClaimAfterMidnightShowsTheNewDay) {
    // The server is already a day further, with quests 2 and 3, while the client still shows 1 and
    // 2. Quest 2 is ready in both, so the claim succeeds, and its answer replaces a by c.
    ServerHas(R"({"2": {"state": 1, "value1": 1}, "3": {"state": 1}})");
    Open(THREE, {"[1, 2]", "[2, 3]"}, R"({"1": {"state": 1}, "2": {"state": 1, "value1": 1}})");
    ClaimTheFirst();
    EXPECT_EQ(Read("QuestItem/labelDesc"), (Lines{"c", "b"}));
}

TEST_F(Quests, ASetWithoutABoardClosesTheScreenAndNamesIt) {
    Open("[]", {"[12, 3]"}, R"({"12": {"state": 1}, "3": {"state": 1}})");
    EXPECT_FALSE(panels.IsOpen(DAILY_QUEST_PANEL));
    // The set is named by its ids joined without a separator: 12 and 3 give 123.
    EXPECT_TRUE(Read("LBMsg").at(0).ends_with("Key Name : 123"));
}

}  // namespace
