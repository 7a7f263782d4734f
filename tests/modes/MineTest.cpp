/*
 * Plays whole mine runs in simulated time and compares what the mode, the recorded panels and the
 * practice server say afterwards. A test writes the state of a run into the player's record with
 * Begin, and GoOn then fetches it over the same request that a returning player would send. From
 * there the tests step the loop until a condition holds, kill monsters or fell the team by hand,
 * and plan lost or refused answers before the request that they are meant for. A second GoOn in
 * one test stands for coming back later, so what it finds can only be what the server had kept.
 */
#include "battle/kinds/NPC.h"
#include "battle/kinds/PC.h"
#include "battle/kinds/Summon.h"
#include "battle/tools/FieldScene.h"
#include "engine/base/Numbers.h"
#include "model/rules/Places.h"
#include "model/user/User.h"
#include "practice/account/MineNotes.h"
#include "tests/support/Cases.h"
#include "tests/support/MineShift.h"
#include "tests/support/RecordedPanels.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/links/CommonScreens.h"
#include "ui/panels/links/FightResults.h"

// Whole runs against the practice server, without a screen.
namespace {
using namespace App;
using namespace App::Game;
using Enum::ASSET;
using Enum::STAGE_STATE;
using Enum::UI_PANEL;
using Enum::UNIT_GROUP;
using Practice::MineNotes;
using Practice::Player;

constexpr char SAVE[] = "__mine_wave_save", CLAIM[] = "__mine_reward";

// Nobody is hurt unless the test does it.
struct PeacefulShift : MineShift {
    // With this much health and blows worth nothing, fights decide nothing, and deaths come from
    // Kill, Fall or ForceDie.
    BigInteger maxHp(const Data::Unit&, int, int) override { return 1'000'000; }
    BigInteger BlowDamage(const Unit::GameUnit&, float) override { return 0; }
};

struct MineRun : OfflineServerTest {
    // The heroes are granted before the sign-in, so that the answer to it already holds them when
    // the user is filled.
    MineRun() {
        server.Edit([](Player& player) {
            for (const int hero : {1002, 1003, 1004}) player.Grant(Enum::REWARD_TYPE::CHARACTER, 1, hero);
        });
        user.Init(SignIn());
    }

    // Takes up the run that stands at the server; what `stored` leaves out is as in a new one.
    template <class Mode = PeacefulShift>
    void Begin(const std::string& stored = "{}", int lives = 3) {
        // The order of the two decodes matters: the defaults go in first, and `stored` then writes
        // over the keys that it names. An idx of 0 in a list is an empty place.
        server.Edit([&](Player& player) {
            const auto run = Make<Net::MineData>();
            Json::DecodeInto(R"({"gold": "0", "playList": [{"idx": 1001}, {"idx": 1002}, {"idx": 0}],
                                "holdList": [{"idx": 1003}, {"idx": 1004}, {"idx": 0}]})",
                             *run);
            Json::DecodeInto(stored, *run);
            player.notes.Page<MineNotes>() = {.run = run, .lives = lives};
            player.account->mineTicket->_c = 2;
        });
        GoOn<Mode>();
    }
    template <class Mode = PeacefulShift>
    void GoOn() {
        // The scene is made once and serves later runs too, but the mode is new each time. The
        // open panels are forgotten first, or the result of an earlier run would end the wait
        // below at once. That wait accepts a result as well as a battle, because a run whose last
        // wave is already saved has nothing left to fight.
        Data::Take(*Ask<Net::MineWaveGet>());
        if (!scene) scene = FieldScene::Create();
        panels.open.clear();
        mine = Make<Mode>();
        scene->Play(mine);
        mine->Init();
        Pass([&] { return mine->State() == STAGE_STATE::BATTLE || HasResult(); });
    }

    // In long steps, so that a run takes no time.
    template <class Test>
    static void Pass(Test test, int seconds = 60) {
        // The limit is in simulated seconds: the default of 60 makes 600 steps. Running out of
        // them fails the test but does not stop it. The condition is asked once more after the
        // loop, so one with side effects has to stay true when it is asked again.
        constexpr float STEP = 0.1f;
        for (int i = 0; i < seconds / STEP && !test(); ++i) Loop::Step(STEP);
        EXPECT_TRUE(test());
    }
    // Of the waves' monsters, not of those that they call; the oldest first, as they come.
    void Kill(int count) {
        // The condition does the killing itself and counts down as it goes. Kill(5) with two
        // monsters on the field takes those two, then the next three as they appear. A count of 0
        // is fulfilled at once.
        Pass([&] {
            for (const auto& unit : UnitList(mine->UnitsOf(UNIT_GROUP::ENEMY))) {
                if (count < 1 || unit->IsDead() || unit->waveNum == 0) continue;
                unit->SetHP("0");
                // Unit 1001 is named as the killer, so it has to be in the team whenever this is
                // called.
                unit->DoIfDead(false, mine->GetUnit(1001).Get());
                --count;
            }
            return count < 1;
        });
        Loop::Run(0.1);
    }
    // The count is read once, at the call, so the wave has to be the current one by then.
    void ClearWave() { Kill(mine->remainMonsterCount); }
    // Whoever stands by is spared; only those on the field die.
    void Fall() {
        for (const auto& unit : UnitList(mine->UnitsOf(UNIT_GROUP::PLAYER)))
            if (!unit->Data()->IsStandBy) unit->ForceDie(false);
    }
    bool HasResult() const { return panels.open.contains(UI_PANEL::MINE_DEFENCE_RESULT_PANEL); }
    UI::MineResultOpening Result() const { return panels.Last<UI::MineResultOpening>(); }

    Data::User& user = Global::Data::User();
    // Members are set up before the constructor's body runs, so the recorder is in place before
    // the user signs in.
    RecordedPanels& panels = Core::Panels::Use<RecordedPanels>();
    Ref<FieldScene> scene;
    Ref<MineShift> mine;
};

TEST_F(MineRun, GoldBonusAndLives) {
    Cases::UseTables({"CONST"});
    for (const auto& c : Cases::Read("mine-runs.tsv")) {
        SCOPED_TRACE(c["case"]);
        // Each row is one wave: its level, how many monsters to kill, and the seconds left on the
        // battle timer when that happens.
        std::vector<std::vector<float>> waves;
        Json::DecodeInto(c["waves"], waves);
        const int first = c.Int("first_wave");
        std::string levels;
        const auto add = [&](int level) {
            levels += (levels.empty() ? "" : ",") + (R"({"idx": )" + std::to_string(level) + "}");
        };
        if (first > 1) add(1);  // of the wave that is over
        for (const auto& wave : waves) add(static_cast<int>(wave[0]));
        // The stored list begins with the wave that was last finished, if there is one. Levels 5
        // and 7 with first_wave 3 give 1, 5, 7 and an idx of 2; with first_wave 1 they give 5, 7,
        // 1 and an idx of 0, the filler now standing behind them.
        if (first == 1) add(1);
        Begin(R"({"idx": )" + std::to_string(first - 1) + R"(, "gold": ")" + c["gold_before"] +
                  R"(", "goldBonusCount": )" + c["bonus_before"] + R"(, "mapList": [)" + levels + "]}",
              c.Int("lives_before"));

        for (size_t i = 0; i < waves.size() && mine->State() == STAGE_STATE::BATTLE; ++i) {
            const int wave = first + static_cast<int>(i);
            // A row with 0 seconds becomes 0.5, so its kills come once the timer is at 0.8 or
            // less, while the wave is still running.
            const float left = std::max(waves[i][2], 0.5f);
            Pass([&] { return mine->IsBattleEnd() || (mine->waveNum == wave && mine->battleTimer <= left + 0.3f); });
            // The battle may have ended during the wait, and Kill would then wait in vain for
            // monsters.
            if (!mine->IsBattleEnd()) Kill(static_cast<int>(waves[i][1]));
        }
        Settle();
        const BigInteger gold(c["gold"]);
        EXPECT_EQ(mine->Gold(), gold);
        EXPECT_NEAR(mine->Gold().minority, gold.minority, 0.001);
        EXPECT_FLOAT_EQ(mine->goldBonus, ParseFloat(c["bonus"]));
        EXPECT_EQ(mine->Life(), c.Int("lives"));
        EXPECT_EQ(mine->LastWaveNum(), c.Int("saved_wave"));
        EXPECT_EQ(mine->remainMonsterCount, c.Int("monsters_left"));
    }
}

TEST_F(MineRun, ARealFightInAutomaticModeGoesOnUntilTheTeamFallsAndIsPaid) {
    // MineShift itself is played here, so blows and health count.
    Begin<MineShift>();
    mine->SetAutoMode(true);
    Pass([&] { return HasResult(); }, 1800);
    EXPECT_GT(mine->LastWaveNum(), 5);
    EXPECT_EQ(Result().lastWave, mine->LastWaveNum());
    EXPECT_GT(mine->GetKill().At(1001), 0);
    // This asks the server again instead of trusting what the client holds.
    EXPECT_EQ(FetchAccount()->mine->bestWaveRecord, mine->LastWaveNum());
    EXPECT_EQ(user.MineTicket()->Count(), 1);
}

TEST_F(MineRun, WhatWasHeldIsPaidThoughReportsGetLostAndTheClaimIsRefused) {
    Begin(R"({"idx": 9})");
    // Planned before the wave is cleared, since the end of the wave is what sends the save. Wave
    // 11 has to begin although the answers for wave 10 get lost.
    server.mischief.Plan(SAVE, Practice::Trick::DROP, 4);
    ClearWave();
    Pass([&] { return mine->waveNum == 11; });
    server.mischief.Plan(CLAIM, Practice::Trick::Refuse("__not_saved"));
    Fall();
    Pass([&] { return panels.open.contains(UI_PANEL::CONFRIM_PANEL); }, 120);
    EXPECT_FALSE(HasResult());

    // The answer is called directly instead of through a screen, so the test also takes the
    // question off the open panels itself.
    const auto retry = panels.Last<UI::QuestionOpening>().yes;
    panels.open.erase(UI_PANEL::CONFRIM_PANEL);
    retry();
    Pass([&] { return HasResult(); });
    // The team fell in wave 11, so 10 is the last wave that was held.
    EXPECT_EQ(Result().lastWave, 10);
    EXPECT_EQ(Result().rewards.size(), 2u);
    EXPECT_EQ(user.Assets()[ASSET::RED_TRANSSEAL]->Value(), 1);
}

TEST_F(MineRun, WhoeverLeavesUnpaidGoesOnLater) {
    Begin(R"({"idx": 9})");
    server.mischief.Plan(CLAIM, Practice::Trick::Refuse("__not_saved"));
    mine->ForceResult();
    Pass([&] { return panels.open.contains(UI_PANEL::CONFRIM_PANEL); });
    panels.Last<UI::QuestionOpening>().close();
    // There is no wait here: closing the question has to open the result at once, with nothing in
    // it.
    EXPECT_TRUE(HasResult());
    EXPECT_TRUE(Result().rewards.empty());

    // The server still has the run at idx 9, since wave 10 was never cleared, and so it is fought
    // again. The one planned refusal is used up, and the next claim goes through.
    GoOn();
    EXPECT_EQ(mine->waveNum, 10);
    ClearWave();
    Settle();
    mine->ForceResult();
    Pass([&] { return HasResult(); });
    EXPECT_EQ(Result().lastWave, 10);
}

TEST_F(MineRun, TheLastWaveIsSavedBeforeTheRunIsWonAndMayBePaidLater) {
    Begin(R"({"idx": 199})");
    server.mischief.Plan(CLAIM, Practice::Trick::Refuse("__not_saved"));
    ClearWave();
    Pass([&] { return panels.open.contains(UI_PANEL::CONFRIM_PANEL); });

    // The question stays unanswered, as if the player had gone. No wave is fought this time, so a
    // result of 200 proves that the wave was saved before the claim was refused.
    GoOn();
    Pass([&] { return HasResult(); });
    EXPECT_EQ(Result().lastWave, 200);
    EXPECT_EQ(FetchAccount()->mine->bestWaveRecord, 200);
}

TEST_F(MineRun, EachWaveIsSavedOnceWithAllThatTheRunHas) {
    Begin(R"({"gold": "1000"})");
    // Paid from the stored gold before the first wave ends, so that the saves have a changed level
    // to carry.
    mine->LevelUpCharacter(true, 0, false);
    for (int wave = 1; wave <= 3; ++wave) {
        Pass([&] { return mine->waveNum == wave; });
        ClearWave();
        Settle();
    }
    const auto saves = server.journal.Answered(SAVE);
    // This has to stop the test, because the next line indexes the saves: "1" looks at saves[0],
    // "3" at saves[2].
    ASSERT_EQ(saves.size(), 3u);
    for (const char* idx : {"1", "2", "3"}) EXPECT_EQ(saves[idx[0] - '1'].Field("data.idx"), idx);
    const auto last = [&](const std::string& field) { return saves.back().Field(field).value_or("none"); };
    EXPECT_EQ(last("data.gold"), mine->Gold().ToNet());
    // The two levels are joined as text: 2 for the hero who was levelled up and 1 for the next.
    EXPECT_EQ(last("data.playList.0.Level") + last("data.playList.1.Level"), "21");
    for (const std::string slot : {"data.slotList.0", "data.slotList.1", "data.slotList.2"})
        EXPECT_EQ(last(slot + ".idx") + last(slot + ".isUse"), "-1000");
}

// A row has three places. The fourth entries, 1002 and 1004, are cut off, and the empty places
// still count towards the six.
TEST_F(MineRun, AStoredTeamThatIsTooLongLosesItsLast) {
    Begin(R"({"playList": [{"idx": 1001}, {"idx": 0}, {"idx": 0}, {"idx": 1002}],
              "holdList": [{"idx": 1003}, {"idx": 0}, {"idx": 0}, {"idx": 1004}]})");
    EXPECT_EQ(mine->BattleUnitList().size(), 6u);
    EXPECT_FALSE(mine->GetUnit(1002) || mine->GetUnit(1004));
}

TEST_F(MineRun, ARunIsTakenUpAsItWasLeft) {
    Begin(R"({"idx": 12})");
    mine->remainGoldCount = 1000;
    mine->LevelUpCharacter(true, 0, true);
    // Place 1 of the field and place 0 of the bench change over: 1003 comes in for 1002. This and
    // the level-up come before the wave is cleared, since its save has to carry them.
    mine->ChangePlayers(1, 0);
    const auto announced = mine->GetLevelInfobyWaveNum(15)->info.Idx();
    ClearWave();
    Settle();
    const BigInteger gold = mine->Gold();

    user.isMineReplay = true;
    GoOn();
    // An idx of 12 starts wave 13. Once that is cleared and saved, the run goes on with 14.
    EXPECT_EQ(mine->waveNum, 14);
    EXPECT_EQ(mine->Gold(), gold);
    EXPECT_EQ(mine->GetLevelInfobyWaveNum(15)->info.Idx(), announced);
    EXPECT_EQ(mine->GetBattleUnit(true, 0)->level, 11);
    EXPECT_EQ(mine->GetBattleUnit(true, 1)->charIdx, 1003);
    EXPECT_EQ(mine->GetBattleUnit(false, 0)->charIdx, 1002);
}

TEST_F(MineRun, ALifeIsGoneAlsoWhenTheAnswerGetsLost) {
    // With a single life, losing it has to end the battle as well. No monster is killed here, so
    // the wave cannot be held.
    Begin("{}", 1);
    server.mischief.Plan("__mine_use_life", Practice::Trick::DROP, 4);
    Pass([&] { return mine->Life() == 0; }, 120);
    Pass([&] { return mine->IsBattleEnd(); });
}

TEST_F(MineRun, WhoLeavesTheFieldCoolsDownAndTheFallenMayRise) {
    Begin();
    const BigInteger before = mine->GetBattleUnit(false, 0)->unit->MaxHP();
    mine->ChangePlayers(0, 0);
    // Taken after the change, as the places are looked up by row and index and not by hero. The
    // reference stays with the place while its unit dies and is made anew.
    BattleUnit& coming = *mine->GetBattleUnit(true, 0);
    EXPECT_EQ(coming.charIdx, 1003);
    EXPECT_TRUE(coming.unit->RageMode());
    EXPECT_LT(std::abs(coming.unit->Position().x), 9);
    EXPECT_EQ(coming.unit->MaxHP(), before);
    const BattleUnit& resting = *mine->GetBattleUnit(false, 0);
    EXPECT_FLOAT_EQ(resting.coolTime, 40);
    const Vec3 bench = resting.unit->Position();
    Loop::Run(2);
    EXPECT_NEAR(resting.coolTime, 38, 0.1);
    EXPECT_EQ(resting.unit->Position(), bench);

    coming.unit->ForceDie(false);
    // The place lets go of its unit only some time after the death, and the revival is tried on
    // the empty place.
    Pass([&] { return !coming.unit; });
    server.mischief.Plan("__mine_character_revival", Practice::Trick::Refuse("__not_saved"));
    mine->ReviveCharacter(true, 0);
    Settle();
    EXPECT_FALSE(coming.IsAlive());
    EXPECT_EQ(mine->Revival(), 2);
    mine->ReviveCharacter(true, 0);
    Settle();
    EXPECT_TRUE(coming.IsAlive());
    EXPECT_EQ(mine->Revival(), 1);
    EXPECT_EQ(mine->Gold(), 200);
    EXPECT_EQ(user.MineRevivalTicket()->Count(), 1);
    mine->ReviveCharacter(true, 0);
    EXPECT_TRUE(ApiTrans::Inst().IsIdle()) << "it lives";

    coming.unit->ForceDie(false);
    Pass([&] { return !coming.unit; });
    // The run ends while the revival is still under way, so its answer must no longer bring anyone
    // back.
    mine->ReviveCharacter(true, 0);
    mine->ForceResult();
    Settle();
    EXPECT_FALSE(coming.IsAlive()) << "the run was over before";
}

TEST_F(MineRun, SummonsBiteAsHardOnceTheirCallerHasFallen) {
    constexpr int WOLF = 10021;
    Begin();
    BattleUnit& caller = *mine->GetBattleUnit(true, 0);
    // Raised before the wolf is called: at level 1 a bite that had fallen back to the lowest
    // strength might look the same.
    caller.level = 100;
    const auto wolf = mine->AddSummon(*caller.unit, WOLF, 0, -1);
    const BigInteger bite = mine->ATK(*wolf->Data(), nullptr);
    caller.unit->ForceDie(false);
    Pass([&] { return !caller.unit; });
    Loop::Run(0.1);
    EXPECT_EQ(mine->ATK(*wolf->Data(), nullptr), bite);
}

TEST_F(MineRun, ACapsuleIsTheirsOnceTheServerHasIt) {
    Begin();
    // Set at the server after the client has signed in. One capsule takes 10 of the 15, and the 5
    // that are left do not pay for the second. The pause has to be lifted after that failure too.
    server.Edit([](Player& player) { player.SetBalance(ASSET::DIAMOND, 15); });
    for (const int slot : {1, 2}) {
        mine->ReqBuySlot(slot, true, nullptr);
        EXPECT_TRUE(mine->IsPause()) << "a wave saved now would lack the capsule";
        Settle();
        EXPECT_FALSE(mine->IsPause());
    }
    EXPECT_TRUE(mine->GetADSCapsule(1));
    EXPECT_FALSE(mine->GetADSCapsule(2));
    EXPECT_EQ(user.Assets()[ASSET::DIAMOND]->Value(), 5);

    server.mischief.Plan("__mine_use_item", Practice::Trick::Refuse("__not_saved"));
    mine->UseAdsCapsule(1, nullptr);
    Settle();
    EXPECT_FALSE(mine->GetADSCapsule(1)->isUse);
    mine->UseAdsCapsule(1, nullptr);
    Settle();
    EXPECT_TRUE(mine->GetADSCapsule(1)->isUse);

    mine->ForceResult();
    mine->ReqBuySlot(0, false, nullptr);
    Settle();
    EXPECT_FALSE(mine->GetADSCapsule(0)) << "the run ended under the offer";
}

TEST_F(MineRun, RunAfterRunLeavesNothingBehind) {
    // Counts a node and everything below it; the std::function lets the lambda call itself.
    const std::function<int(std::span<const Ref<Node>>)> count = [&](std::span<const Ref<Node>> nodes) {
        int all = 0;
        for (const Ref<Node>& node : nodes) all += 1 + count(node->ChildrenView());
        return all;
    };
    std::vector<int> nodes;
    for (int run = 0; run < 12; ++run) {
        Begin();
        mine->ChangePlayers(0, 0);
        ClearWave();
        mine->ForceResult();
        Pass([&] { return HasResult(); });
        mine->RemoveAll();
        Loop::Run(10);  // until the last effects have ended
        nodes.push_back(count(Node::Roots()));
    }
    // The third run is the measure, which leaves room for what the first runs create once and
    // keep. One node left behind by each run would make a difference of 9 by the twelfth.
    EXPECT_EQ(nodes[2], nodes.back());
}

TEST_F(MineRun, AStonePaysForEachTouchAndCostsNoLife) {
    // The first entry belongs to wave 20, which is over, so the run starts with the second one,
    // the bonus.
    Begin<MineShift>(R"({"idx": 20, "mapList": [{"idx": 1001}, {"idx": 1001, "isRandom": true, "isBonus": true}]})");
    EXPECT_TRUE(mine->IsBonusMode());
    mine->StoneTouch();
    EXPECT_EQ(mine->Gold(), 0) << "it has not landed";
    Pass([&] { return mine->IsBeginTouchBonusMode(); });
    const BigInteger gold = mine->Gold();
    mine->StoneTouch();
    EXPECT_GT(mine->Gold(), gold);
    EXPECT_LT(mine->bonusTarget->NowHP(), mine->bonusTarget->MaxHP());

    mine->SetTimeScale(3);
    // Tells by how much the battle timer falls while the loop runs for the given time.
    const auto secondsIn = [&](double seconds) {
        const float before = mine->BattleTimer();
        Loop::Run(seconds);
        return before - mine->BattleTimer();
    };
    EXPECT_NEAR(secondsIn(1), 1, 0.2) << "a bought speed does not shorten it";
    Pass([&] { return mine->waveNum == 22; });
    // At a normal wave the speed of 3 counts again: 0.3 seconds take 0.9 off the timer.
    EXPECT_NEAR(secondsIn(0.3), 0.9, 0.1);
    Settle();
    EXPECT_EQ(mine->Life(), 3);
    EXPECT_FALSE(mine->IsBonusMode());
}

}  // namespace
