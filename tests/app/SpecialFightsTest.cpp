// Whoever fights all evening has as fast a game as in the morning: nothing of a fight stays behind.
#include "battle/managers/Battle.h"
#include "battle/units/GameUnit.h"
#include "engine/content/Scenes.h"
#include "engine/journey/NodePath.h"
#include "engine/scene/World.h"
#include "model/rules/Places.h"
#include "model/rules/Tower.h"
#include "model/user/User.h"
#include "modes/cave/Cave.h"
#include "net/operations/PvPMatches.h"
#include "net/operations/Raids.h"
#include "net/records/Kingdom.h"
#include "practice/account/CaveNotes.h"
#include "practice/account/MineNotes.h"
#include "practice/account/Tower.h"
#include "practice/society/Standings.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

namespace {

using enum App::Enum::UI_PANEL;
using Global::Data::User;
using Global::UI::Panel;

// Plays kinds of fight again and again in one running client and compares what each begins with. A
// Kind prepares the account and the user's data for its scene, Fight goes there and back once, and
// FightOn repeats the kinds and judges the counts.
class SpecialFights : public OfflineServerTest {
protected:
    SpecialFights() {
        // Set before the login, so that the client enters with this progress.
        server.Edit([](Practice::Player& player) { player.account->stage = player.account->maxLv = 20; });
        stepsConnection = false;
        Scenes::Load("Logo");
        EXPECT_TRUE(StepUntil([] { return !NodePath("goStart").Shown().empty(); }));
        NodePath("goStart").Single()->Send("OnClick");
        EXPECT_TRUE(StepUntil([] { return Panel().IsStageScene() && Panel().IsOpen(MAIN_PANEL); }));
    }

    // Counts whole trees: a node with two childless children makes 3. Empty references count as
    // nothing.
    static size_t Count(std::span<const Ref<Node>> nodes) {
        size_t sum = 0;
        for (const Ref<Node>& node : nodes)
            if (node) sum += 1 + Count(node->ChildrenView());
        return sum;
    }
    // Makes a new record at each call, so the server's account and the client's user do not share
    // one run, and no round continues the run of an earlier one.
    static Ref<App::Net::Dungeon> InADungeon() {
        const auto run = Make<App::Net::Dungeon>(1);
        Json::DecodeInto(R"({"_t": 1, "_s": 112, "_r": 1, "_c": [101], "_j": [1001], "_rr": {"1": 1001}})", *run);
        return run;
    }
    static void GoHome() {
        Panel().LoadStageScene(false);
        // The scene alone is not enough: the next arrangement may work on the stage's mode, as the
        // duel does when it pauses it, so the main panel is awaited too.
        EXPECT_TRUE(StepUntil([] { return Panel().IsStageScene() && Panel().IsOpen(MAIN_PANEL); }));
        Loop::Run(1);
    }

    // A kind of fight: its scene and screens, and what must be asked for before it begins.
    struct Kind {
        const char* scene;
        App::Enum::UI_PANEL fight, result;
        std::function<void()> arrange;
        // The usual end is a victory. A kind that ends otherwise, such as the mine or the cave,
        // gives its own function as the last member.
        std::function<void(App::Game::GameMode&)> end = [](App::Game::GameMode& mode) {
            Kill(mode, App::Enum::UNIT_GROUP::ENEMY);
        };
    };
    static void Kill(App::Game::GameMode& mode, App::Enum::UNIT_GROUP side) {
        for (const auto& unit : App::Game::UnitList(mode.UnitsOf(side))) unit->ForceDie(false);
    }
    // Nodes and routines.
    using Left = std::pair<size_t, size_t>;
    // Goes there, ends the fight and comes home; yields what the fight began with.
    Left Fight(const Kind& kind) {
        // Arranging comes before the scene is loaded, since the fight starts from the user's data
        // and the server's account as they are by then.
        kind.arrange();
        Panel().LoadScene(kind.scene, false);
        EXPECT_TRUE(StepUntil([&] { return Panel().IsOpen(kind.fight); })) << kind.scene;
        // Counted as soon as the fight's panel is open, so that rounds are compared at the same
        // point. What a fight leaves behind therefore shows in the count of a later one.
        const Left before{Count(Node::Roots()), World::Get().routines.Count()};

        Loop::Run(3);
        // By now the battle manager's current mode is the one of this fight, no longer the stage
        // that arrange saw.
        kind.end(*Global::Manager::Battle().Now());
        EXPECT_TRUE(StepUntil([&] { return Panel().IsOpen(kind.result); })) << kind.scene;
        Loop::Run(2);
        GoHome();
        return before;
    }
    // Plays the kinds in turn. The pools grow with the first rounds, and by a rare effect later; what stays behind each
    // time is left over.
    void FightOn(const std::vector<Kind>& kinds, int rounds) {
        // Indexed by kind, then by round. Kinds are compared only with themselves, as their scenes
        // differ in size.
        std::vector<std::vector<Left>> left(kinds.size());
        // A failure ends the rounds, as further ones would mostly wait in vain for the same panel.
        for (int round = 0; round < rounds && !HasFailure(); ++round)
            for (size_t kind = 0; kind < kinds.size(); ++kind) left[kind].push_back(Fight(kinds[kind]));
        // The first half only warms the pools up; the comparison starts at this round.
        const int half = rounds / 2;
        for (size_t kind = 0; kind < kinds.size() && !HasFailure(); ++kind) {
            const auto [nodes, routines] = left[kind].back();
            // With 12 rounds, half is 6 and the last round is 11, so five fights of the kind lie
            // between the two counts. One node left by each makes 5 more, which is not below the
            // limit of 5 and fails; four more still pass as rare growth of the pools.
            EXPECT_LT(nodes, left[kind][half].first + rounds - 1 - half) << testing::PrintToString(left[kind]);
            // Routines get no such allowance: their number must be the same as in the middle
            // round.
            EXPECT_EQ(routines, left[kind][half].second) << kinds[kind].scene;
        }
    }

    // Tickets and place are set again in each round, so that twelve or seventeen fights neither
    // run out of entries nor climb the tower.
    const Kind tower{"CapsuleKingdom", CK_MAIN_PANEL, CK_RESULT_PANEL, [this] {
                         server.Edit([](Practice::Player& player) {
                             player.Tickets(App::Enum::CONTENT_PRICE_TYPE::DUNGEON)->_c = 5;
                             Practice::Tower::Of(player).place->idx = 1;
                         });
                         // The three answers are taken over in order, since the begin builds on
                         // the state after the reset. Hero 1001 must stand both in the user's
                         // joins and in the request.
                         App::Data::Take(*Ask<App::Net::KingdomGet>());
                         App::Data::Take(*Ask<App::Net::KingdomReset>());
                         User().KingdomInfo->joins = {1001};
                         App::Data::Take(*Ask<App::Net::KingdomBegin>(R"({"idx": 1, "joins": [1001]})"));
                     }};
    // Asks the server for nothing: the answers that the scene would need are made by hand, new in
    // each round. The team is stored under 11, and RaidIndex must name the same key.
    const Kind raid{"Raid", RAID_MAIN_PANEL, RAID_RESULT_PANEL, [] {
                        const auto team = Make<App::Net::Account::RaidJoin>();
                        team->join = {1001};
                        User().RaidJoins().Add(11, team);
                        User().RaidIndex = 11;
                        User().RaidInfo = Make<App::Net::RaidBossInfo::Ack>();
                        User().RaidBegin = Make<App::Net::RaidBossBegin::Ack>();
                        User().RaidBegin->boss = 2302;
                        User().RaidBegin->practice = 1;
                    }};
    // The run is put under key 1 on the server and in the client alike, and is selected last, when
    // the user already has it. A victory leads to the fork, so that panel stands as the result.
    const Kind dungeon{"Dungeon", DUNGEON_MAIN_PANEL, DUNGEON_FORK_PANEL, [this] {
                           server.Edit([](Practice::Player& player) { player.account->dungeons.Add(1, InADungeon()); });
                           User().Dungeons().Add(1, InADungeon());
                           Global::UI::Data().Dungeon().SetDungeon(1, 1);
                       }};
    const Kind duel{"PvP", PVP_MAIN_PANEL, PVP_RESULT_PANEL, [this] {
                        server.Edit([](Practice::Player& player) {
                            player.account->pvp->league = 1;
                            player.account->pvp->team = {1001};
                            player.Tickets(App::Enum::CONTENT_PRICE_TYPE::PVP)->_c = 5;
                        });
                        // The client has its own copy of the account from the login, so league and
                        // team are repeated here to match the server.
                        User().PvP()->league = 1;
                        User().PvP()->team = {1001};
                        // Always the same opponent: each hero who was met stays in the pools.
                        const auto isFirstRival = [] {
                            // The opponent may still be absent, so it is tested before its uid is
                            // read.
                            return User().pvpNext && User().pvpNext->uid == Practice::Standing::FIRST_RIVAL;
                        };
                        Global::Manager::Battle().Now()->Pause();  // or the road would send the party to any of them
                        // Searches until the wanted rival turns up, and not at all if he is there
                        // already. The limit of 200 keeps a search without luck from running
                        // forever.
                        for (int search = 0; search < 200 && !isFirstRival(); ++search) {
                            User().PvPGetNext(nullptr);
                            // A failed ASSERT leaves only this lambda; Fight goes on, and FightOn
                            // stops before its next round.
                            ASSERT_TRUE(StepUntil([] { return User().pvpNext != nullptr; }));
                        }
                    }};
    const Kind mine{"MineDefence", MINE_DEFENCE_MAIN_PANEL, MINE_DEFENCE_RESULT_PANEL,
                    [this] {
                        server.Edit([](Practice::Player& player) {
                            const auto run = Make<App::Net::MineData>();
                            Json::DecodeInto(R"({"gold": "0", "playList": [{"idx": 1001}], "holdList": [{"idx": 0}]})",
                                             *run);
                            // The page is assigned as a whole, so members that are not named here
                            // fall back to their defaults and nothing of the last round's run
                            // remains.
                            player.notes.Page<Practice::MineNotes>() = {.run = run, .lives = 3};
                        });
                        App::Data::Take(*Ask<App::Net::MineWaveGet>());
                    },
                    [](App::Game::GameMode& mode) {
                        // Kill reaches only the units that are in the field when it is called, so
                        // the battle must have begun. This fight ends by the defeat of the
                        // player's side.
                        EXPECT_TRUE(StepUntil([&] { return mode.State() == App::Enum::STAGE_STATE::BATTLE; }));
                        Loop::Run(2);
                        Kill(mode, App::Enum::UNIT_GROUP::PLAYER);
                    }};
    // Ends by taking the rewards, not by a kill. The cast in its last function is valid only
    // because Fight passes the mode that runs in the Cave scene.
    const Kind cave{
        "Cave", CAVE_MAIN_PANEL, CAVE_RESULT_PANEL,
        [this] {
            server.Edit([](Practice::Player& player) {
                const auto run = Make<App::Net::CaveData>();
                Json::DecodeInto(
                    R"({"seed": 5, "seedIndex": 1, "trackId": 1, "eventId": 405, "pcList": [{"idx": 1001, "hp": 1}]})",
                    *run);
                // A reference, so the page is changed in place, unlike the mine's; the run, the
                // running flag and the tickets are what each round sets anew.
                auto& notes = player.notes.Page<Practice::CaveNotes>();
                notes.info->data = run;
                notes.isRunning = true;
                player.account->caveTicket->_c = 2;
            });
            App::Data::Take(*Ask<App::Net::CaveGetData>());
        },
        [](App::Game::GameMode& mode) { static_cast<App::Game::Cave&>(mode).TakeRewards(); }};
};

TEST_F(SpecialFights, LeaveNothingBehindInTheTower) {
    FightOn({tower}, 12);
}
TEST_F(SpecialFights, LeaveNothingBehindInTheRaid) {
    FightOn({raid}, 12);
}
TEST_F(SpecialFights, LeaveNothingBehindInADungeon) {
    FightOn({dungeon}, 12);
}
TEST_F(SpecialFights, LeaveNothingBehindInDuels) {
    FightOn({duel}, 12);
}
// Six kinds in 17 rounds make 102 fights. Each kind is compared between rounds 8 and 16, with 48
// fights in between, so a kind that leaves a node behind each time also pushes the others' counts
// up by 8, which is their limit.
TEST_F(SpecialFights, LeaveNothingBehindOverAHundredMixedOnes) {
    FightOn({tower, raid, dungeon, duel, mine, cave}, 17);
}

}  // namespace
