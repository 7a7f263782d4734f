// A fight of the guild's raid on an account of the practice server, without its screens.
#include "modes/raid/Raid.h"

#include "battle/kinds/PC.h"
#include "battle/kinds/Summon.h"
#include "battle/tools/FieldScene.h"
#include "engine/motion/figure/Figure.h"
#include "model/rules/Raids.h"
#include "model/rules/UntoldFights.h"
#include "model/user/User.h"
#include "net/operations/Raids.h"
#include "practice/society/Raids.h"
#include "tables/rows/CSkillMove.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using namespace App::Enum;
using namespace App::Net;
using Global::Data::User;

// Makes the player master of a new guild, opens raid 1 for it and keeps one scene for the fight.
// Begin then sends two heroes in and puts two on the bench, and the handler in entered notes who
// runs in, in order. Tests call Begin before they use mode, except the last one, which checks that
// there is no fight without it.
struct RaidFight : OfflineServerTest {
    static constexpr int BOSS = 2302, SUMMON = 10021;

    RaidFight() {
        server.Edit([](Practice::Player& player) {
            for (const int hero : {1002, 1003, 1005}) player.Grant(REWARD_TYPE::CHARACTER, 1, hero);
            Practice::GuildHall& hall = Practice::Guilds::In(player).Found("Wicks");
            hall.Admit(player.Id(), GUILD_MEM_GRD::MASTER);
            // Membership is kept in two places, the guild's hall and the account, and both are
            // written before SignIn reads the account.
            player.account->guild->gid = hall.gid;
        });
        User().Init(SignIn());
        User().RaidInfo = Ask<RaidBossOpen>(R"({"idx": 1})");
        scene = FieldScene::Create();
    }

    // A real fight asks the server for leave. Practice makes an empty answer by itself, so the
    // server hears nothing of it. The boss and the practice flag are then set by hand in both
    // cases.
    void Begin(bool isPractice = false) {
        constexpr char TEAM[] = R"({"join": [1001, 1002], "standBy": [1003, 1005]})";
        const auto team = Make<Account::RaidJoin>();
        Json::DecodeInto(TEAM, *team);
        User().RaidJoins().Add(11, team);
        User().RaidIndex = 11;
        // Doubled braces are the format's way to write a single one, so the result is plain JSON
        // with the boss and the team filled in.
        User().RaidBegin =
            isPractice ? Make<RaidBossBegin::Ack>()
                       : Ask<RaidBossBegin>(Text::Format(R"({{"idx": 1, "bossId": {0}, "team": {1}}})", BOSS, TEAM));
        User().RaidBegin->boss = BOSS;
        User().RaidBegin->practice = isPractice;
        mode = Make<App::Game::Raid>();
        scene->Play(mode);
        // Attached before Load, so that no entrance is missed.
        mode->PcBattleEnter.Add([this](int idx) { entered.push_back(idx); });
        mode->Load();
        server.journal.Clear();
    }
    Ref<App::Unit::GameUnit> Unit(int idx) const { return mode->GetUnit(idx); }
    Ref<App::Unit::GameUnit> Boss() const { return mode->UnitsOf(UNIT_GROUP::ENEMY).front(); }
    // So that nobody falls before the test says so.
    void Harden() {
        for (const auto& unit : mode->UnitsOf(UNIT_GROUP::PLAYER)) unit->SetHP("1000000000");
        Boss()->SetHP("1000000000000");
    }
    // The mode goes back to IDLE when it has done with its report. The limit of 90 covers a fight
    // that uses its full 60 seconds.
    bool IsReported() {
        return StepUntil([&] { return mode->State() == STAGE_STATE::IDLE; }, 90);
    }
    std::string Sent(const std::string& field) {
        const auto sent = server.journal.Answered("_raid_boss_end");
        return sent.size() == 1 ? sent[0].Field(field).value_or("none") : "not once";
    }

    Ref<FieldScene> scene;
    Ref<App::Game::Raid> mode;
    std::vector<int> entered;
};

TEST_F(RaidFight, TheBenchRunsInWithTheTimeAndWhenSomebodyFalls) {
    Begin();
    Harden();
    const BigInteger full = Boss()->NowHP();
    // Moves the two fighters far off. A boss still at full health after 5.5 seconds then shows
    // that the bench did no damage while it waited.
    for (const int idx : {1001, 1002}) Unit(idx)->Spawn(Vec3(-100, 0, 0));
    Loop::Run(5.5);
    EXPECT_EQ(entered, std::vector<int>());
    EXPECT_EQ(Boss()->NowHP(), full) << "who waits does not fight";
    Loop::Run(1);
    EXPECT_EQ(entered, std::vector{1003});
    EXPECT_GT(Unit(1003)->Position().x, -20);
    // Entrances have two causes. 1003 came by the time, between 5.5 and 6.5 seconds, and this
    // death brings 1005 within a second, without another wait.
    Unit(1001)->ForceDie(false);
    Loop::Run(1);
    EXPECT_EQ(entered, (std::vector{1003, 1005}));
}

TEST_F(RaidFight, ASummonStandsBesideItsOwnerAndRunsInWithOneFromTheBench) {
    Begin();
    Harden();
    Loop::Run(1.2);
    const auto beside = mode->AddSummon(*Unit(1001), SUMMON, 0, -1);
    const auto late = mode->AddSummon(*Unit(1003), SUMMON, 0, -1);
    // Thirty steps of 0.1 end about 4.2 seconds into the fight, before anybody from the bench is
    // due. The distance is checked after each step, so a summon that lags behind for a moment is
    // noticed too.
    for (int i = 0; i < 30; ++i) {
        Loop::Run(0.1);
        ASSERT_NEAR(beside->Position().x, Unit(1001)->Position().x, 4) << "after " << i;
    }
    // Its owner 1003 is still on the bench, so this summon waits far outside as well. It must
    // appear together with its owner, not on its own.
    EXPECT_LT(late->Position().x, -200);
    ASSERT_TRUE(StepUntil([&] { return entered == std::vector{1003}; }));
    Loop::Run(0.1);
    EXPECT_NEAR(late->Position().x, -13, 1);
}

TEST_F(RaidFight, AWinIsReportedOnceWithEverybodysDamage) {
    Begin();
    EXPECT_EQ(mode->GetBossMaxHp(), 9765);
    EXPECT_EQ(mode->GetBossHp(), 9765);
    const BigInteger points = User().Assets()[ASSET::RAID_POINT]->Value();
    // Two seconds are too few for 1003 and 1005 to run in. The report must still have an entry for
    // each of them, so the check below is for "none" and not for an amount.
    Loop::Run(2);
    Boss()->ForceDie(false);
    ASSERT_TRUE(StepUntil([&] { return mode->State() == STAGE_STATE::END; }));
    EXPECT_EQ(Unit(1001)->Viewer()->GetBelow<Figure>()->AnimationName(), "idle");
    ASSERT_TRUE(IsReported());
    EXPECT_EQ(Sent("hp"), "0");
    for (const char* hero : {"1001", "1002", "1003", "1005"}) EXPECT_NE(Sent(std::string("damage.") + hero), "none");
    // Winning this fight pays 26 raid points.
    EXPECT_EQ(User().Assets()[ASSET::RAID_POINT]->Value(), points + 26);
    const auto account = FetchAccount();
    EXPECT_EQ(account->boxInven.GetOr(402), User().BoxInven().GetOr(402));
    EXPECT_EQ(account->shops[12]->TTL(), User().Shops()[12]->TTL());
}

TEST_F(RaidFight, ALostOneLeavesItsMarkOnTheBoss) {
    Begin();
    Boss()->SetHP("7000");
    Loop::Run(1.2);
    // The bench falls as well. Otherwise the deaths of the first two would bring in the others and
    // the fight would go on.
    for (const int idx : {1001, 1002, 1003, 1005}) Unit(idx)->ForceDie(false);
    ASSERT_TRUE(IsReported());
    // The server must keep the health that was reported. It cannot exceed the 7000 set above, as
    // the party may have hit the boss in the 1.2 seconds.
    EXPECT_EQ(Ask<RaidBossInfo>()->raid->boss[BOSS], Sent("hp"));
    EXPECT_LE(BigInteger(Sent("hp")), 7000);
}

TEST_F(RaidFight, AnUnansweredFightIsToldAgain) {
    Begin();
    // Ignores the report four times, so that the client gives up and files the fight among the
    // untold ones. The next attempt gets through.
    server.mischief.Plan("_raid_boss_end", Practice::Trick::IGNORE, 4);
    Loop::Run(1.2);
    Boss()->ForceDie(false);
    const auto untold = [] { return App::Data::UntoldFights::Inst().Waiting<RaidBossEnd>(); };
    ASSERT_TRUE(IsReported() && StepUntil([&] { return !untold().empty(); }, 60));
    // Sends the stored fight again. Once it is answered it must leave the list, and the server
    // must then know that the boss is dead.
    App::Data::ReportFight(
        untold().front(), [](const auto&) {}, SILENTLY);
    Settle();
    EXPECT_TRUE(untold().empty());
    EXPECT_EQ(Ask<RaidBossInfo>()->raid->boss[BOSS], "0");
}

TEST_F(RaidFight, TheTimeEndsIt) {
    Begin();
    EXPECT_NEAR(mode->RemainTime(), 60, 0.1);
    Harden();
    // The raid's clock runs below 0 before the fight ends, unlike the duel's, which stops at 0.
    // The limit of 80 leaves room for its 60 seconds.
    ASSERT_TRUE(StepUntil([&] { return mode->RemainTime() < 0; }, 80));
    ASSERT_TRUE(IsReported());
    EXPECT_EQ(server.journal.Answered("_raid_boss_end").size(), 1);
}

TEST_F(RaidFight, PracticeCountsForNothing) {
    Begin(true);
    EXPECT_EQ(mode->GetBossHp(), mode->GetBossMaxHp());
    Loop::Run(2);
    mode->OnConfirmGiveUp();
    ASSERT_TRUE(IsReported());
    EXPECT_TRUE(server.journal.Answered("_raid_boss_end").empty());
    // The server's boss still has its full 9765, although the party fought for two seconds.
    EXPECT_EQ(Ask<RaidBossInfo>()->raid->boss[BOSS], "9765");
}

TEST_F(RaidFight, TheRaidMakesTheBossStrongAndNobodysLevelCounts) {
    Begin();
    // Row 11 is the one that Begin chooses through RaidIndex. The boss's attack and defence are
    // its own values times the rates of that row.
    const auto row = Table::Reader().Guild_Raid[11];
    const auto& boss = *Boss()->Data();
    const auto& hero = *Unit(1001)->Data();
    EXPECT_EQ(mode->ATK(boss, nullptr), BigInteger(boss.Desc->ATK) * BigInteger(row.ATKRate()));
    EXPECT_EQ(mode->DEF(boss, nullptr), BigInteger(boss.Desc->DEF) * BigInteger(row.DEFRate()));
    EXPECT_EQ(mode->MaxHP(hero, 500, 0), mode->MaxHP(hero, 1, 0));
    EXPECT_GT(mode->MaxHP(hero, 1, 5), mode->MaxHP(hero, 1, 1));
}

TEST_F(RaidFight, OnlySomeDashesReachTheBoss) {
    Begin();
    // Replaces the table after the fight has begun. The reference below is taken afterwards, so
    // that it points to the new rows.
    TestTables::UseWorld({{"SkillMove", R"([{"Index": 1}, {"Index": 2, "EnableInRaid": 1}])"}});
    const auto& moves = Table::Reader().SkillMove;
    // A hero's dash is broken unless its row has EnableInRaid. The boss's own dash is not broken,
    // even with the row that stops a hero.
    EXPECT_TRUE(mode->BreaksDash(*Unit(1001), moves[1]));
    EXPECT_FALSE(mode->BreaksDash(*Unit(1001), moves[2]));
    EXPECT_FALSE(mode->BreaksDash(*Boss(), moves[1]));
}

TEST_F(RaidFight, WithoutAGrantedFightThereIsNone) {
    User().RaidBegin = nullptr;
    EXPECT_THROW(Make<App::Game::Raid>()->Load(), GameError);
}

}  // namespace
