#include <set>

#include "engine/draw/Sprite.h"
#include "engine/widgets/ScrollView.h"
#include "screens/account/goals/AchievementTitle.h"
#include "tests/screens/account/AccountPage.h"

namespace {

using App::Enum::UI_PANEL;

using Goals = AccountPage;

TEST_F(Goals, AListThatHasGrownScrollsToItsEnd) {
    std::string rows;
    for (int id = 1; id <= 22; ++id)
        rows += Text::Format(R"({0}{{"ID":{1},"Name":"{1}","Type":7,"MaxLevel":1,"MapID":{2},"AchLevel":[9]}})",
                             id == 1 ? "[" : ",", id, id <= 2 ? 2 : 1);
    TestTables::UseWorld({{"Achievement", rows + "]"}});
    Arrange([](Player& player) { Play(player, 2, 0, 1); });
    Open("GOTabAccountAchievements");
    EXPECT_EQ(Read("AchiItem/LBTitle"), (Lines{"1", "2"}));

    Arrange([](Player& player) { player.account->maps.clear(); });
    Open("GOTabAccountAchievements");
    std::set<std::string> seen;
    const auto view = NodePath("gridAchievement").Single()->GetAbove<ScrollView>();
    for (float amount = 0; amount <= 1; amount += 0.1f) {
        view->SetAmount(amount);
        Loop::Run(0.1);
        for (const std::string& title : Read("AchiItem/LBTitle")) seen.insert(title);
    }
    EXPECT_EQ(seen.size(), 20u);
}

TEST_F(Goals, WhatCanBeClaimedComesFirstAndWhatIsDoneLast) {
    TestTables::UseWorld({{"Achievement", R"([
        {"ID":1,"Name":"done","Type":7,"MaxLevel":1,"AchLevel":[1]},
        {"ID":2,"Name":"new","Type":7,"MaxLevel":3,"AchLevel":[5,6,7],"RewardType":13,"RewardValue":1004,"Reward":[2]},
        {"ID":3,"Name":"due","Type":7,"MaxLevel":2,"AchLevel":[5,9],"RewardType":40,"Reward":[7,8]},
        {"ID":4,"Name":"under way","Type":7,"MaxLevel":2,"AchLevel":[5,8],"RewardType":1,"Reward":[7,8]}])"}});
    Arrange([](Player& player) {
        for (const int id : {1, 3, 4}) Progress(player, id, id == 4 ? 6 : 5);
        for (const int id : {1, 4}) player.account->achieves[id]->level = 1;
    });
    Open("GOTabAccountAchievements");
    EXPECT_EQ(Read("AchiItem/LBTitle"), (Lines{"due", "new", "under way", "done"}));
    EXPECT_EQ(Read("AchiItem/LBProgress"), (Lines{"5/5", "0/5", "6/8", "5/0"}));
    EXPECT_EQ(Read("AchiItem/labelLevel"), (Lines{"Step 1", "Step 1", "Step 2", "Step 2"}));
    EXPECT_EQ(Read("AchiItem/LBRewardNumber"), (Lines{"7", "x2", "8"}));
    EXPECT_EQ(NodePath("AchiItem[2]/rewardIcon").Single()->Get<Sprite>()->SpriteName(), "weapon_grade_04");
    EXPECT_EQ(NodePath("btnOnOnj").Shown().size(), 1u);

    Click("AchiItem[2]/GORewardBtnGrp");
    Click("AchiItem[4]/GOCompletedGrp");
    EXPECT_TRUE(server.journal.Answered("_achieve_reward").empty());
}

TEST_F(Goals, ARowThatScrollsAwayUnderItsClaimIsPaidOnceAndRaised) {
    for (const bool isPaid : {false, true}) {
        SCOPED_TRACE(isPaid ? "under its glow" : "before the answer");
        Arrange([](Player& player) {
            player.account->achieves.Clear();
            Progress(player, 102, 5);
        });
        server.journal.Clear();
        Open("GOTabAccountAchievements");
        NodePath("btnOnOnj").Single()->Parent()->Send("OnClick");
        if (isPaid) Settle();
        NodePath("gridAchievement").Single()->GetAbove<ScrollView>()->SetAmount(0.5f);
        Loop::Run(2);
        EXPECT_EQ(user.Achievements()[102]->level, 1);
        EXPECT_EQ(std::ranges::count(Read("AchiItem/LBProgress"), "5/50"), 1) << "the list has not heard of it";
        EXPECT_EQ(server.journal.Answered("_achieve_reward").size(), 1u);
    }
}

TEST_F(Goals, LessonsBelongToTheMapBeingPlayed) {
    const std::string rows = R"([
        {"Index":1,"MapID":0,"Name":"everywhere","RewardConditionStage":1},
        {"Index":2,"MapID":1,"Name":"road","RewardConditionStage":1},
        {"Index":3,"MapID":2,"Name":"second, numbered 2","RewardConditionStage":1},
        {"Index":4,"MapID":3,"Name":"first, numbered 3","RewardConditionStage":1},
        {"Index":5,"MapID":4,"Name":"fourth","RewardConditionStage":1}])";
    TestTables::UseWorld({{"Tutorial", rows}});
    const std::map<int, std::string> names = {
        {1, "road"}, {2, "first, numbered 3"}, {3, "second, numbered 2"}, {4, "fourth"}};
    for (const auto& [map, name] : names) {
        Arrange([&](Player& player) {
            if (map > 1) Play(player, map, 0, 1);
        });
        Open("GOTabAccountMissions");
        EXPECT_EQ(Read("TutorialItem/LBTitle"), (Lines{"everywhere", name}));
    }
}

TEST_F(Goals, ALessonIsSeenOnceItsTimeHasComeAndGoesDownWhenItIsLearnt) {
    TestTables::UseWorld({{"Tutorial", R"([
        {"Index":1,"MapID":1,"Name":"learnt","RewardConditionStage":1},
        {"Index":2,"MapID":1,"Name":"later","RewardConditionStage":50},
        {"Index":3,"MapID":1,"Name":"due","RewardConditionStage":5,"Reward":101,"AtlasName":"Atlas/Common/Shop Icon"},
        {"Index":4,"MapID":1,"Name":"after the third","ReqTutorialID":3,"RewardConditionStage":60},
        {"Index":5,"MapID":1,"Name":"after a return","RewardConditionReborn":1}])"}});
    Arrange([](Player& player) {
        player.account->maxLv = 10;
        player.account->tutorial = {1};
    });
    Open("GOTabAccountAchievements");
    Click("GOTabAccountMissions");
    EXPECT_EQ(Read("TutorialItem/LBTitle"), (Lines{"due", "later", "learnt"}));
    EXPECT_EQ(NodePath("GOBtnGrp").Shown().size(), 1u);

    Click("GOBtnGrp");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(UI_PANEL::REWARD_INFO_PANEL); }));
    EXPECT_EQ(user.Tutorial(), (std::vector{1, 3}));
    EXPECT_EQ(user.BoxInven()[101], 1);
    EXPECT_EQ(Read("TutorialItem/LBTitle"), (Lines{"later", "after the third", "learnt", "due"}));
}

TEST_F(Goals, TitlesNameWhatTheyCount) {
    TestTables::UseWorld(
        {{"UIText", R"([{"Idx":"on","Text":"On {0}"},{"Idx":"Map_Name_02","Text":"the Moon"},
                        {"Idx":"Achievement_Common","Text":"all maps"},{"Idx":"UI_ArmGradeName_003_02","Text":"fine"},
                        {"Idx":"UI_ArmGradeName_001_02","Text":"plain"}])"},
         {"Character", R"([{"ID":1001,"UnitType":1,"Name":"Delvra"}])"},
         {"Helper", R"([{"ID":3001,"UnitType":99,"Name":"Gribble"}])"},
         {"Arms", R"([{"ID":1,"AchivGroup":7,"Type":1,"Grade":1},{"ID":2,"AchivGroup":7,"Type":99,"Grade":3},
                      {"ID":3,"AchivGroup":8,"Type":1,"Grade":55}])"},
         {"Costume", R"([{"CostumeID":1,"CostumeGID":5,"Name":"Cape"},{"CostumeID":2,"CostumeGID":5,"Name":"Hat"}])"},
         {"Achievement", R"([{"ID":1,"Type":1,"Name":"on","MapID":0},{"ID":2,"Type":3,"Name":"on","MapID":2},
                             {"ID":3,"Type":5,"Name":"on","Type2":1001},{"ID":4,"Type":6,"Name":"on","Type2":3001},
                             {"ID":5,"Type":7,"Name":"on"},{"ID":6,"Type":8,"Name":"{0}, {1}","Type2":7},
                             {"ID":7,"Type":8,"Name":"{0}, {1}","Type2":8},{"ID":8,"Type":9,"Name":"{0}bought","Type2":5}])"}});
    Lines titles;
    for (const auto row : Table::Reader().Achievement.Values()) titles.push_back(AchievementTitle(row));
    EXPECT_EQ(titles, (Lines{"On all maps", "On the Moon", "On Delvra", "On Gribble", "on", "Gribble, fine",
                             "Delvra, plain", "Cape bought"}));
}

}  // namespace
