/*
 * Follows the party through a jump to a far stage, the return to the map and the start house, and
 * checks that each ends properly even when its effect, its jumper or its animation is lost on the
 * way. The fixture for jumps opens recording screens under two panels, so a test can read what the
 * field told them and in which order. A jump starts at stage 5 with JumpOffReward and is over once
 * the field stands at stage 40.
 */
#include "battle/mode/BattleScreens.h"
#include "battle/show/Background.h"
#include "engine/audio/Sound.h"
#include "model/user/OffRewards.h"
#include "tests/battle/mode/ModeTest.h"

namespace {
using App::Enum::UI_PANEL;
using Texts = std::vector<std::string>;

// One object serves both panels and keeps one list, so the order of calls between the two panels
// can be checked as well.
struct Screens : Object, App::Game::RushScreen, App::Game::SideMenuScreen {
    void SetRushStageInfo(int stages) override { told.push_back("rush " + std::to_string(stages)); }
    void OnEndWarpProcess() override { told.push_back("arrived"); }
    void ResetReturnButton() override { told.push_back("return button"); }
    void UpdateWarpState(bool isJumping) override { showsWarp = isJumping; }
    void SetClose() override { told.push_back("closed"); }

    Texts told;
    bool showsWarp = false;
};

class JumpTest : public ModeTest {
protected:
    JumpTest() {
        for (const UI_PANEL id : {UI_PANEL::MAIN_PANEL, UI_PANEL::OPEN_MENU_PANEL}) {
            panels.open.insert(id);
            panels.screens[id] = screens;
        }
        UseAccount(R"("stage": 40, "option": {"_b": 1}, )");
        HireHelper();
        Global::Data::OffRewards().stageNo = 5;
        Global::Data::OffRewards().doubleJump = 75;
    }

    void BeginWithScenery(std::initializer_list<int> party) {
        field = Open<OpenField>();
        field->mapID = 1;
        field->Audio = Node::Create("Music")->Add<Sound>();
        // Forgets what was told while the field opened or in an earlier round, so that only the
        // jump is left in the list.
        screens->told.clear();
        Begin(party, {{WALKER, 60}});
    }

    void ExpectArrival(size_t partySize) {
        ASSERT_TRUE(RunUntil([&] { return field->StageNo() == 40 && !field->IsJumping(); }, 5));
        EXPECT_EQ(field->LastStageNo, 40);
        EXPECT_EQ(field->Audio->Volume(), 1);
        EXPECT_TRUE(field->Bg()->Current()->IsActive());
        EXPECT_FALSE(screens->showsWarp);
        // Two more seconds show that nothing left over from the jump removes or hides somebody
        // after the arrival.
        Loop::Run(2);
        EXPECT_EQ(field->GetUnitCount(UNIT_GROUP::PLAYER, true), static_cast<int>(partySize));
        EXPECT_TRUE(Hero()->Viewer()->IsActiveInHierarchy());
        EXPECT_TRUE(field->Helper()->Viewer()->IsActiveInHierarchy());
    }

    int MapLoads() const { return static_cast<int>(std::ranges::count(panels.calls, "LoadScene Map")); }

    Ref<Screens> screens = Make<Screens>();
};

TEST_F(JumpTest, ARushCarriesThePartyToItsStageWithOrWithoutTheJumper) {
    for (const int second : {1004, 1002}) {
        BeginWithScenery({1001, second});
        field->JumpOffReward();
        EXPECT_TRUE(field->IsJumping());
        EXPECT_TRUE(screens->showsWarp);
        EXPECT_EQ(field->Audio->Volume(), 0);
        // With 1004 in the party the second hero hangs from another point of the effect than 1002
        // does, which shows that both ways of travelling are played.
        EXPECT_EQ(Hero(1)->Viewer()->Parent()->Name(), second == 1004 ? "point1" : "point2");
        EXPECT_EQ(field->GetUnitCount(UNIT_GROUP::ENEMY, false), 0);

        ExpectArrival(2);
        // The rush covers 40 - 5 = 35 stages. It is not a victory, so no result is entered.
        EXPECT_EQ(screens->told, (Texts{"rush 35", "return button", "arrived"}));
        EXPECT_TRUE(field->results.empty());
    }
}

TEST_F(JumpTest, ItArrivesWithoutItsEffectToo) {
    // First there is no row for the effect, then a row whose prefab does not exist. In both cases
    // the rush is not announced, but the party still arrives.
    for (const char* effects : {"[]", R"([{"Idx": 9108, "Prefab": "Effects/none", "IsChild": 3}])"}) {
        field->RemoveAll();
        TestTables::UseWorld({{"Effects", effects}});
        HireHelper();
        BeginWithScenery({1001});
        field->JumpOffReward();
        ExpectArrival(1);
        EXPECT_EQ(screens->told, (Texts{"return button", "arrived"}));
        // Only the errors about the absent prefab are expected and dropped; others stay in the
        // list.
        std::erase_if(errors, [](const std::string& error) { return error.find("Effects/none") != std::string::npos; });
    }
}

TEST_F(JumpTest, ThePartyArrivesThoughTheJumperIsGoneOnTheWay) {
    BeginWithScenery({1001, 1004});
    field->JumpOffReward();
    Loop::Run(0.3);
    // The second hero is taken away 0.3 seconds into the jump, and yet two must stand there at the
    // arrival.
    field->RemoveUnit(Hero(1));
    ExpectArrival(2);
}

using ReturnTest = JumpTest;

TEST_F(ReturnTest, TheMapFollowsTheLastEffectOnce) {
    BeginWithScenery({1001, 1004});
    field->JumpOffReward();
    Loop::Run(0.3);
    field->Pause();
    // The return breaks off the jump and lifts the pause, but the map waits for the effect that is
    // still playing. The connecting panel covers that time.
    field->OnRecvMapGameReturn();
    EXPECT_FALSE(field->IsPause());
    EXPECT_FALSE(field->IsJumping());
    EXPECT_TRUE(panels.IsOpen(UI_PANEL::SMALL_CONNECTING_PANEL));
    EXPECT_EQ(MapLoads(), 0);

    // The map comes within 2.8 seconds, so it was the end of the effect that called it and not the
    // wait of three seconds in the next test. Five more seconds may not load it again.
    EXPECT_TRUE(RunUntil([&] { return MapLoads() == 1; }, 2.8));
    EXPECT_FALSE(panels.IsOpen(UI_PANEL::SMALL_CONNECTING_PANEL));
    panels.scene = "Scenario";
    Loop::Run(5);
    EXPECT_EQ(MapLoads(), 1);
    EXPECT_EQ(field->State(), STAGE_STATE::IDLE);
    // The jump was given up, so the stage is still the one it began from.
    EXPECT_EQ(field->StageNo(), 5);
}

TEST_F(ReturnTest, WithNobodyToPlayItTheMapComesAfterThreeSeconds) {
    field->OnRecvMapGameReturn();
    Loop::Run(2.9);
    EXPECT_EQ(MapLoads(), 0);
    Loop::Run(0.2);
    EXPECT_EQ(MapLoads(), 1);
}

using StartHouseTest = ModeTest;

TEST_F(StartHouseTest, TheBattleGoesOnHoweverTheHouseEnds) {
    // The house is left alone, destroyed halfway, or started again while it is still playing. Each
    // way the pause that it put on the field must end.
    const std::function<void()> ends[] = {
        [] {},
        [&] { field->DestroyStartHouse(); },
        [&] {
            field->PlayStartHouseAnimation();
            EXPECT_TRUE(field->IsPause());
        },
    };
    for (const auto& end : ends) {
        field = Open<OpenField>();
        Begin({1001, 1002}, {{WALKER}});
        field->PlayStartHouseAnimation();
        Loop::Run(1.05);
        end();
        ASSERT_TRUE(RunUntil([&] { return !field->IsPause(); }, 3));

        // This pause does not belong to the house. Neither destroying it once more nor a late step
        // of its animation may lift it.
        field->Pause();  // somebody else's
        field->DestroyStartHouse();
        Loop::Run(2);
        EXPECT_TRUE(field->IsPause());
        EXPECT_EQ(field->GetUnitCount(UNIT_GROUP::PLAYER, true), 2);
    }
}

}  // namespace
