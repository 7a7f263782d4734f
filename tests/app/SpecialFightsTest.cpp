// Whoever fights all evening has as fast a game as in the morning: nothing of a fight stays behind.
#include "battle/managers/Battle.h"
#include "battle/units/GameUnit.h"
#include "engine/content/Scenes.h"
#include "engine/journey/NodePath.h"
#include "model/rules/Tower.h"
#include "model/user/User.h"
#include "net/operations/PvPMatches.h"
#include "net/operations/Raids.h"
#include "net/records/Kingdom.h"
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

class SpecialFights : public OfflineServerTest {
protected:
    SpecialFights() {
        server.Edit([](Practice::Player& player) { player.account->stage = player.account->maxLv = 20; });
        stepsConnection = false;
        Scenes::Load("Logo");
        EXPECT_TRUE(StepUntil([] { return !NodePath("goStart").Shown().empty(); }));
        NodePath("goStart").Single()->Send("OnClick");
        EXPECT_TRUE(StepUntil([] { return Panel().IsStageScene() && Panel().IsOpen(MAIN_PANEL); }));
    }

    static size_t Count(std::span<const Ref<Node>> nodes) {
        size_t sum = 0;
        for (const Ref<Node>& node : nodes)
            if (node) sum += 1 + Count(node->ChildrenView());
        return sum;
    }
    static Ref<App::Net::Dungeon> InADungeon() {
        const auto run = Make<App::Net::Dungeon>(1);
        Json::DecodeInto(R"({"_t": 1, "_s": 112, "_r": 1, "_c": [101], "_j": [1001], "_rr": {"1": 1001}})", *run);
        return run;
    }
    static void GoHome() {
        Panel().LoadStageScene(false);
        EXPECT_TRUE(StepUntil([] { return Panel().IsStageScene() && Panel().IsOpen(MAIN_PANEL); }));
        Loop::Run(1);
    }

    // A kind of fight: its scene and screens, and what must be asked for before it begins.
    struct Kind {
        const char* scene;
        App::Enum::UI_PANEL fight, result;
        std::function<void()> arrange;
    };
    // Goes there, wins and comes home; yields how many nodes the fight began with.
    size_t Win(const Kind& kind) {
        kind.arrange();
        Panel().LoadScene(kind.scene, false);
        EXPECT_TRUE(StepUntil([&] { return Panel().IsOpen(kind.fight); })) << kind.scene;
        const size_t nodes = Count(Node::Roots());

        Loop::Run(3);
        const auto& mode = Global::Manager::Battle().Now();
        for (const auto& unit : App::Game::UnitList(mode->UnitsOf(App::Enum::UNIT_GROUP::ENEMY))) unit->ForceDie(false);
        EXPECT_TRUE(StepUntil([&] { return Panel().IsOpen(kind.result); })) << kind.scene;
        Loop::Run(2);
        GoHome();
        return nodes;
    }
    // Plays the kinds in turn. What the first rounds leave in the pools is there for the later ones.
    void FightOn(const std::vector<Kind>& kinds, int rounds) {
        std::vector<std::vector<size_t>> nodes(kinds.size());
        for (int round = 0; round < rounds && !HasFailure(); ++round)
            for (size_t kind = 0; kind < kinds.size(); ++kind) nodes[kind].push_back(Win(kinds[kind]));
        for (size_t kind = 0; kind < kinds.size() && !HasFailure(); ++kind)
            EXPECT_EQ(nodes[kind].back(), nodes[kind][rounds / 2])
                << kinds[kind].scene << testing::PrintToString(nodes[kind]);
    }

    const Kind tower{"CapsuleKingdom", CK_MAIN_PANEL, CK_RESULT_PANEL, [this] {
                         server.Edit([](Practice::Player& player) {
                             player.Tickets(App::Enum::CONTENT_PRICE_TYPE::DUNGEON)->_c = 5;
                             Practice::Tower::Of(player).place->idx = 1;
                         });
                         App::Data::Take(*Ask<App::Net::KingdomGet>());
                         App::Data::Take(*Ask<App::Net::KingdomReset>());
                         User().KingdomInfo->joins = {1001};
                         App::Data::Take(*Ask<App::Net::KingdomBegin>(R"({"idx": 1, "joins": [1001]})"));
                     }};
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
                        User().PvP()->league = 1;
                        User().PvP()->team = {1001};
                        // Always the same opponent: each hero who was met stays in the pools.
                        const auto isFirstRival = [] {
                            return User().pvpNext && User().pvpNext->uid == Practice::Standing::FIRST_RIVAL;
                        };
                        for (int search = 0; search < 200 && !isFirstRival(); ++search) {
                            User().PvPGetNext(nullptr);
                            ASSERT_TRUE(StepUntil([] { return User().pvpNext != nullptr; }));
                        }
                    }};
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
TEST_F(SpecialFights, LeaveNothingBehindOverAHundredMixedOnes) {
    FightOn({tower, raid, dungeon, duel}, 25);
}

}  // namespace
