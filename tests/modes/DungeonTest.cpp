// A dungeon from its key to its reward, fought on an account of the practice server without its screens.
#include "modes/dungeon/Dungeon.h"

#include "battle/kinds/Helper.h"
#include "battle/kinds/PC.h"
#include "battle/tools/FieldScene.h"
#include "engine/audio/Audio.h"
#include "model/rules/Dungeons.h"
#include "model/user/User.h"
#include "net/records/Shop.h"
#include "tests/support/RecordedPanels.h"
#include "tests/support/ServerTest.h"

namespace {

using namespace App::Enum;
using namespace App::Net;
using Global::Data::User;

// Plays one dungeon against the practice server. Load starts a new mode on the stage that the
// user's record stands at, Kill decides the fight, and End steps until the EndEvent listener has
// filled in ended and ack. The journal of the server then tells what was sent.
struct DungeonRun : OfflineServerTest {
    static constexpr int DUNGEON = 1, ENTRANCE = 101, WAY = 2, FIRST_OF_WAY = 122, LAST_OF_WAY = 124;

    // The hero is granted on the server before signing in, so that the fetched account already has
    // it. The journal is cleared last, which keeps the level-up request out of what the tests
    // read.
    DungeonRun() {
        server.Edit([](Practice::Player& player) { player.Grant(REWARD_TYPE::CHARACTER, 1, 1002); });
        User().Init(SignIn());
        scene = FieldScene::Create();
        App::Data::Take(*Ask<DungeonLevelUp>(R"({"idx": 1, "joins": [1001, 1002]})"));
        server.journal.Clear();
    }

    Dungeon& Record() { return *User().GetDungeon(DUNGEON); }
    void Load() {
        // Without this reset the wait at the end would stop at once on the result of the previous
        // run. The old ack stays until the next end overwrites it.
        ended.reset();
        mode = Make<App::Game::Dungeon>();
        scene->Play(mode);
        // The listener is added before the mode loads, so an end that comes without any fight is
        // caught too.
        mode->EndEvent.Add([this](int, bool won, const Arg& reply) {
            ended = won;
            ack = reply.As<Ref<const DungeonClear::Ack>>();
        });
        mode->Load(User().GetDungeon(DUNGEON));
        // A stage that is passed without a fight never reaches BATTLE, hence the second condition.
        StepUntil([this] { return mode->State() == STAGE_STATE::BATTLE || ended; });
    }
    void Kill(UNIT_GROUP side) {
        for (const auto& unit : App::Game::UnitList(mode->UnitsOf(side))) unit->ForceDie(false);
    }
    // Whether it was won; none when it does not end.
    std::optional<bool> End() {
        StepUntil([this] { return ended.has_value(); });
        return ended;
    }
    std::optional<bool> Win() {
        Load();
        Kill(UNIT_GROUP::ENEMY);
        return End();
    }
    std::string Told(const std::string& api, const std::string& field) {
        // Only the latest answered request counts. The result "never" means that there was none,
        // and "none" that it lacked the field.
        const auto sent = server.journal.Answered(api);
        return sent.empty() ? "never" : sent.back().Field(field).value_or("none");
    }

    Ref<FieldScene> scene;
    Ref<App::Game::Dungeon> mode;
    std::optional<bool> ended;
    Ref<const DungeonClear::Ack> ack;
};

TEST_F(DungeonRun, LeadsOverTheForkToTheWeaponAtTheEndOfTheWay) {
    EXPECT_EQ(Win(), true);
    EXPECT_EQ(Told("_dungeon_clear", "next"), std::to_string(ENTRANCE)) << "the player has the choice";
    EXPECT_EQ(Told("_dungeon_clear", "bPerfect"), "1");
    EXPECT_EQ(Record().LastStage(), ENTRANCE);
    EXPECT_EQ(Record().RouteReward().Size(), 3u);

    // Taken up again before the choice, the entrance is passed without a fight.
    server.journal.Clear();
    Load();
    EXPECT_EQ(End(), true);
    // The first win had left an answer here, so an empty one shows that this end brought no reply
    // from the server.
    EXPECT_FALSE(ack);
    EXPECT_EQ(Told("_dungeon_begin", "idx"), "never");

    // The promised weapon is noted before the way is chosen, to be compared with the one handed
    // out at its end.
    const int weapon = Record().RouteReward()[WAY];
    Record().SetNext(FIRST_OF_WAY);
    EXPECT_EQ(Win(), true);
    EXPECT_EQ(Told("_dungeon_begin", "stageNo"), std::to_string(FIRST_OF_WAY));
    EXPECT_EQ(Win(), true);
    // LastStage is the stage to be fought next: after 122 and 123 are won it stands at 124, and a
    // third win is needed to finish the way.
    EXPECT_EQ(Record().LastStage(), LAST_OF_WAY);
    EXPECT_EQ(Win(), true);
    EXPECT_EQ(ack->arm, weapon);
    EXPECT_EQ(std::tuple(Record().State(), Record().MaxLevel()), std::tuple(2, 2));

    const auto stored = FetchAccount();
    EXPECT_EQ(User().WeaponInven()[weapon]->_c, stored->weaponInven[weapon]->_c);
    EXPECT_EQ(User().BoxInven().GetOr(ack->boxID), stored->boxInven.GetOr(ack->boxID));
    // Two empty inventories would pass the comparison above as well, so the count must also be
    // above zero.
    EXPECT_GT(stored->boxInven.GetOr(ack->boxID), 0);
}

TEST_F(DungeonRun, ALostStageBeginsAgainWithTheRageItBeganWith) {
    Load();
    const int rage = mode->RageCount();
    EXPECT_EQ(rage, 1);
    EXPECT_TRUE(mode->BeginRageMode(*mode->GetUnit(1001)));
    // With this much health neither side can fall in time, which leaves the clock as the only way
    // for the stage to end.
    for (const auto side : {UNIT_GROUP::PLAYER, UNIT_GROUP::ENEMY})
        for (const auto& unit : mode->UnitsOf(side)) unit->SetHP("1000000000000");
    EXPECT_FALSE(StepUntil([this] { return ended.has_value(); }, 88));
    EXPECT_EQ(End(), false) << "the time is over";
    EXPECT_EQ(std::ranges::count(Audio::Record(), "stage_lost", &Audio::Played::clip), 1);
    EXPECT_EQ(mode->RemainTime(), 0);
    EXPECT_EQ(Told("_dungeon_clear", "idx"), "never");

    Load();
    // The rage spent in the lost run is back: the count is 1 again, although it was used before
    // the time ran out.
    EXPECT_EQ(mode->RageCount(), rage);
    EXPECT_TRUE(mode->BeginRageMode(*mode->GetUnit(1001)));
    mode->GetUnit(1002)->ForceDie(false);
    // The second lets the hero's death take effect before the monsters fall; it is what turns
    // bPerfect to 0.
    Loop::Run(1);
    Kill(UNIT_GROUP::ENEMY);
    EXPECT_EQ(End(), true);
    EXPECT_EQ(Told("_dungeon_clear", "bPerfect"), "0");
    // The change of the count is sent, not the count itself: 1 at the beginning and -1 for the use
    // leave 0 in the record.
    EXPECT_EQ(Told("_dungeon_clear", "rage.backup.count"), "-1");
    EXPECT_EQ(Record().rage->count, 0);
}

TEST_F(DungeonRun, AWinBeforeTheAnswerToItsBeginStillNamesItsKey) {
    // The answer to the begin is held back so that the fight is already decided when it arrives.
    // The clear must still be booked under the entrance.
    server.mischief.Plan("_dungeon_begin", Practice::Trick::Delay(4));
    EXPECT_EQ(Win(), true);
    EXPECT_EQ(Record().Clears(), std::vector{ENTRANCE});
}

TEST_F(DungeonRun, AStageIsWonThoughTheWayOnIsClosed) {
    EXPECT_EQ(Win(), true);
    Record().SetNext(FIRST_OF_WAY);
    Load();
    // The way is closed only after loading, so the fight has begun properly and the obstacle
    // appears at the moment of the win. The win still counts, with one error reported.
    Record()._cr = {WAY};
    Kill(UNIT_GROUP::ENEMY);
    EXPECT_EQ(End(), true);
    EXPECT_EQ(Told("_dungeon_clear", "next"), std::to_string(FIRST_OF_WAY));
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(DungeonRun, ThePartyStandsAtTheDoorTheFrontMostOnTheRight) {
    mode = Make<App::Game::Dungeon>();
    scene->Play(mode);
    // Going from two heroes to one and back shows that each call replaces the party. If units were
    // merely added, the counts would be 2, 3 and 5.
    for (const auto& party : std::vector<std::vector<int>>{{1001, 1002}, {1002}, {1001, 1002}}) {
        Record()._j = party;
        mode->ShowParty(&Record());
        EXPECT_EQ(mode->UnitsOf(UNIT_GROUP::PLAYER).size(), party.size());
    }
    EXPECT_EQ(std::abs(mode->GetUnit(1001)->Position().x - mode->GetUnit(1002)->Position().x), 2.5f);
    EXPECT_EQ(mode->Helper()->Position().x, -2.5f);
}

TEST_F(DungeonRun, WhatIsRefusedLeadsHomeAndLosesNothing) {
    // Each request is refused once, then the same stage is won on the second try. The first round
    // is fought at the entrance and the second at 122, because the round ends by choosing the way.
    for (const std::string api : {"_dungeon_begin", "_dungeon_clear"}) {
        RecordedPanels& panels = Core::Panels::Use<RecordedPanels>();
        server.mischief.Plan(api, Practice::Trick::Refuse("__not_saved"));
        Load();
        Kill(UNIT_GROUP::ENEMY);
        ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(UI_PANEL::POPUP_PANEL); })) << api;
        panels.Last<Core::MessageOpening>().action();
        EXPECT_EQ(panels.calls.back(), "LoadStageScene");
        EXPECT_EQ(Win(), true) << api;
        Record().SetNext(FIRST_OF_WAY);
    }
    // The stored account has to be asked here: the last SetNext put the local record back to 122,
    // while the server has moved on to 123 with the win.
    EXPECT_EQ(FetchAccount()->dungeons[DUNGEON]->LastStage(), FIRST_OF_WAY + 1);
}

TEST_F(EngineTest, MonstersGrowByBandsOfDepths) {
    TestTables::UseWorld({{"DungeonData", R"([{"ID": 1, "DungeonID": 1, "MonsterLevel": 10, "DungeonLv": [1, 11],
        "MonsterLevelInc": [2, 5]}, {"ID": 2, "DungeonID": 2, "MonsterLevel": 7, "DungeonLv": [3], "MonsterLevelInc": [4]}])"}});
    const auto level = [](int dungeon, int depth) {
        return App::Data::DungeonMonsterLevel(Table::Reader().DungeonData[dungeon], depth);
    };
    // Each depth adds the increase of the band it lies in. For depth 15 that is 10 to start with,
    // ten depths at 2 and five at 5, so 10 + 20 + 25 = 55.
    EXPECT_EQ(level(1, 15), 55);
    EXPECT_EQ(level(1, 11), 35);
    EXPECT_EQ(level(1, 1), 12);
    // The first band of this dungeon starts at depth 3, so depth 2 adds nothing to the 7.
    EXPECT_EQ(level(2, 2), 7);
}

}  // namespace
