/*
 * Tests those who accompany the party: the helper with its quest and dance, the pet and the battle
 * pets. Fighters are frozen at the start, so movement and gold can be put down to the companions.
 * The dance tests win a box by repeated rolls, note the balances, wait for the dance state, tap,
 * and compare the balances before and after the server has answered.
 */
#include "battle/kinds/Pet.h"
#include "battle/kinds/Summon.h"
#include "engine/base/Numbers.h"
#include "engine/motion/figure/Figure.h"
#include "model/units/Helper.h"
#include "net/operations/AssetApplyGold.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tests/battle/kinds/AccountField.h"

using namespace App::Enum;
using namespace App::Unit;
using namespace Staging;
using Practice::Trick;
using GoldAction = App::Net::AssetApplyGold::Req::Action;

namespace {

class CompanionTest : public AccountFieldTest {
protected:
    void BeginQuietly() {
        Begin({{2011, 200}});
        FreezeFighters();
        helper = field->Helper();
    }

    void BeginWithBattlePets() {
        BeginQuietly();
        for (const int idx : {9990, 9991, 9992}) {
            User().AddBattlePet(idx);
            pets.push_back(field->AddBattlePet(idx));
        }
    }

    // What waits for the gold sync, of that type: how many, and their sum.
    static std::pair<int, int64_t> Queued(int type) {
        std::pair<int, int64_t> total;
        for (const auto& action : App::Net::AssetApplyGold::Inst().actions)
            if (action->type == type) total = {total.first + 1, total.second + ParseInt64(action->value)};
        return total;
    }

    Ref<Helper> helper;
    std::vector<Ref<BattlePet>> pets;
};

TEST_F(CompanionTest, TheQuestPaysEachCoolTimeAtAnySpeedAndInAPause) {
    BeginQuietly();
    const int64_t before = Has(ASSET::GOLD), reward = Helper::GetQuestReward().LongValue();
    const double coolTime = Helper::GetQuestCoolTime();
    helper->SetTimeScale(3);
    // The spare half second keeps the second payment clear of the boundary. If the helper's time
    // scale of 3 counted, six cool times would have passed instead of two.
    Loop::Run(2 * coolTime + 0.5);
    EXPECT_EQ(Has(ASSET::GOLD), before + 2 * reward);

    field->Pause();
    // The helper is driven by hand here, frame by frame, for one whole cool time, which must bring
    // exactly the third payment.
    for (double paused = 0; paused < coolTime; paused += Loop::FRAME_SECONDS) {
        Loop::Step();
        helper->HelperWorking(false);
    }
    EXPECT_EQ(Has(ASSET::GOLD), before + 3 * reward);
    EXPECT_EQ(Queued(GoldAction::HELPER_QUEST), std::pair(3, 3 * reward));
}

TEST_F(CompanionTest, TheHelperAndThePetFollowTheRearmostAndFleeWhenNobodyIsLeft) {
    server.Edit([](Practice::Player& player) {
        const auto pet = Make<App::Net::Pet>();
        pet->idx = 8001;
        pet->petId = 5;
        pet->level.SetValue(1);
        pet->grade.SetValue(1);
        player.account->pets.Add(5, pet);
        pet->SetLeader(true);
    });
    BeginQuietly();
    const auto hero = Freeze(field->GetUnit(1001), 6);
    Loop::Run(15);
    const Ref<GameUnit> followers[] = {helper, field->Pet()};
    // The band reaches from 1.9 to 5.1, all of it behind the hero at 6. Its lower end is the bound
    // used after the death, so passing it proves that a follower really ran back.
    for (const auto& follower : followers) EXPECT_NEAR(follower->Position().x, 3.5f, 1.6f);

    hero->ForceDie(false);
    Loop::Run(1.9);
    for (const auto& follower : followers) {
        EXPECT_EQ(follower->State(), UNIT_STATE::RUN_AWAY);
        EXPECT_LT(follower->Position().x, 1.9f);
    }
    // The stage may fail only after the flight has been seen: not yet at 1.9 seconds after the
    // death, but by 2.1.
    EXPECT_EQ(BattleLog::Count("stage", {"FAIL"}), 0);
    Loop::Run(0.2);
    EXPECT_EQ(BattleLog::Count("stage", {"FAIL"}), 1);
}

TEST_F(CompanionTest, WhoStandsBehindThePartyDoesNotTwitch) {
    BeginWithBattlePets();
    Freeze(field->GetUnit(1001), 8);
    Loop::Run(5);
    for (const Ref<GameUnit>& follower : {Ref<GameUnit>(helper), Ref<GameUnit>(pets[0]), Ref<GameUnit>(pets[2])}) {
        std::vector<int> runs;  // in frames
        const auto& figure = *follower->Viewer()->GetBelow<Figure>();
        // Measures each unbroken stretch of the run animation. A stretch is stored when another
        // animation replaces it, so one still going on at the last frame is not counted.
        for (int frame = 0, run = 0; frame < 3600; ++frame, Loop::Step()) {
            if (figure.AnimationName().find("run") != std::string::npos)
                ++run;
            else if (const int over = std::exchange(run, 0))
                runs.push_back(over);
        }
        // A follower that never ran has no stretches and passes; otherwise even the shortest must
        // last 8 frames.
        EXPECT_GE(runs.empty() ? 8 : std::ranges::min(runs), 8) << follower->Data()->Idx();
    }
}

TEST_F(CompanionTest, BattlePetsKeepTheirPlacesInLineAndWearANewPartAtOnce) {
    BeginWithBattlePets();
    Freeze(field->GetUnit(1001), 8);
    // Starts far below any place in the line, so the first frame already replaces it.
    float foremost[] = {-100, -100, -100};
    for (int frame = 0; frame < 900; ++frame, Loop::Step())
        for (int i = 0; i < 3; ++i) foremost[i] = std::max(foremost[i], pets[i]->Position().x);
    // With the hero at 8 the places come to 4.8, 3.9 and 3.0. The foremost point is compared
    // because a pet may stand further back at times.
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(foremost[i], 8 - 1.2f - 0.9f * i - 2, 0.15f) << i;

    const auto wears = [&] {
        return std::ranges::count(pets[0]->Viewer()->GetBelow<Figure>()->Skins(), "9990_tool_2");
    };
    EXPECT_FALSE(wears());
    User().BattlePets().At(9990)->Weapon().Add(4, 8990024);
    // No frame runs between the swap and the check, so the figure has to change its skin within
    // this call.
    User().OnWeaponSwap(9990, 8990024);
    EXPECT_TRUE(wears());
}

class DanceTest : public CompanionTest {
protected:
    static constexpr int TAPS = 30;

    // Rolls until the box is won. The cap on rolls ends the loop where no box can be won, which
    // the test of barred stages relies on. Balances are noted after the win, so later comparisons
    // show only what the dance pays.
    void WinTheBox() {
        helper->SwitchQuest(true);
        for (int roll = 0; roll < 10000 && !helper->GainBonus(); ++roll) helper->CheckGainBonus();
        pool = (field->StageGainGolds() * BigInteger(Table::Const("STAGE_BOX_REWARD_PAR1"))).LongValue();
        gold = Has(ASSET::GOLD);
        diamonds = Has(ASSET::DIAMOND);
    }

    void AwaitDance() {
        ASSERT_TRUE(StepUntil([&] { return field->State() == STAGE_STATE::DANCE; }));
    }
    void AwaitItsEnd() {
        ASSERT_TRUE(StepUntil([&] { return field->State() != STAGE_STATE::DANCE; }, 11));
    }

    // One tap for each frame, never two in the same one.
    void Tap(int times) {
        for (int i = 0; i < times; ++i, Loop::Step()) helper->OnClickEvent(false);
    }

    void DanceItOut() {
        WinTheBox();
        AwaitDance();
        // The five taps beyond the thirtieth must neither pay nor keep the dance going.
        Tap(TAPS + 5);
        EXPECT_NE(field->State(), STAGE_STATE::DANCE) << "it is over once all is paid";
    }

    // Sets today's date together with the count, because the limit is for one day. With 1 left,
    // the count stands one below the limit. Call it before the account is fetched.
    void LeaveDiamondsForToday(int left) {
        server.Edit([=](Practice::Player& player) {
            player.account->danceReward->_d = Global::Utils().ToLocalTime().ToString("yyyy-M-d");
            player.account->danceReward->_c = Table::ConstInt("STAGE_BOX_CASH_LIMIT") - left;
        });
    }

    int64_t pool = 0, gold = 0, diamonds = 0;
};

TEST_F(DanceTest, TheTapsPayThePoolAndNoMoreAndTheMusicComesBack) {
    LeaveDiamondsForToday(0);
    BeginQuietly();
    WinTheBox();
    Tap(3);
    AwaitDance();
    EXPECT_EQ(Has(ASSET::GOLD), gold) << "taps before the dance are nothing";
    EXPECT_EQ(field->Audio->Volume(), 0);

    Tap(TAPS + 5);
    // Each tap pays a whole share and the remainder is dropped: a pool of 100 gives 3 for each of
    // 30 taps, 90 in all.
    EXPECT_EQ(Has(ASSET::GOLD), gold + pool / TAPS * TAPS);
    EXPECT_EQ(Queued(GoldAction::HELPER_DANCE), std::pair(TAPS, pool / TAPS * TAPS));
    Settle();
    // Thirty taps still make a single reward request.
    EXPECT_EQ(server.journal.Answered("_helper_dance_reward").size(), 1u);
    Loop::Run(4);
    EXPECT_EQ(field->Audio->Volume(), 1);
    EXPECT_FALSE(helper->Viewer()->Get<Sound>()->IsPlaying());
}

TEST_F(DanceTest, AWonBoxBarsTheNextStages) {
    BeginQuietly();
    WinTheBox();
    for (const auto& [stage, canWin] : {std::pair{10, false}, {11, true}}) {
        field->Load(stage);
        // WinTheBox does not roll while GainBonus holds, so the new stage gets a check of its own
        // first.
        helper->CheckGainBonus();
        WinTheBox();
        EXPECT_EQ(helper->GainBonus(), canWin) << stage;
    }
}

TEST_F(DanceTest, DiamondsAreCutToTheDaysLimit) {
    LeaveDiamondsForToday(1);
    BeginQuietly();
    DanceItOut();
    Settle();
    // Only 1 diamond was left for today, so the dance may add no more than that, and client and
    // server must agree on the full count.
    EXPECT_EQ(Has(ASSET::DIAMOND), diamonds + 1);
    EXPECT_EQ(User().DanceReward()->Count(), User().DanceMaxReward());
    EXPECT_EQ(FetchAccount()->danceReward->Count(), User().DanceMaxReward());
}

TEST_F(DanceTest, ARefusedRewardIsTakenBack) {
    LeaveDiamondsForToday(20);
    BeginQuietly();
    server.mischief.Plan("_helper_dance_reward", Trick::Refuse("__invalid_param"));
    DanceItOut();
    // The diamonds are credited before the server answers; Settle then lets the refusal arrive and
    // undo them.
    EXPECT_GT(Has(ASSET::DIAMOND), diamonds);
    Settle();
    EXPECT_EQ(Has(ASSET::DIAMOND), diamonds);
    // The count returns to 20 below the limit, which is 10 for a limit of 30.
    EXPECT_EQ(User().DanceReward()->Count(), 10);
}

TEST_F(DanceTest, WithoutAReplyTheRewardStays) {
    BeginQuietly();
    // Unlike the refusal above, this error does not tell the client that the reward was denied, so
    // the credit is kept.
    server.mischief.Plan("_helper_dance_reward", Trick::Refuse("__expire_api_time"));
    DanceItOut();
    const int64_t paid = Has(ASSET::DIAMOND);
    Settle();
    EXPECT_GT(paid, diamonds);
    EXPECT_EQ(Has(ASSET::DIAMOND), paid);
}

TEST_F(DanceTest, APeriodPackageDancesByItself) {
    BeginQuietly();
    const auto bought = Make<App::Net::IAP>(Table::GenData().PeriodIap.EntryAt(0).first);
    bought->_s = 3;
    bought->_d = Global::Utils().ToLocalTime().AddHours(48);
    User().IAPHistory().Add(bought->_p, bought);
    WinTheBox();
    AwaitDance();
    AwaitItsEnd();
    // The share is cut by 29 but counted 30 times: a pool of 290 gives 10 a time and at least 300
    // in all, more than tapping would pay.
    EXPECT_GE(Has(ASSET::GOLD), gold + pool / (TAPS - 1) * TAPS);
    EXPECT_GT(Has(ASSET::DIAMOND), diamonds);
}

TEST_F(DanceTest, TheMonstersAndTheirSummonsRunOff) {
    BeginQuietly();
    // Added after the freeze, so this monster and its summon can still run.
    const auto monster = field->AddMonster({2011, 1, 12});
    const auto summon = field->AddSummon(*monster, 2012, 0, -1);
    Loop::Run(1.5);
    const float x = monster->Position().x;
    field->SetState(STAGE_STATE::DANCE);
    Loop::Run(0.9);
    EXPECT_GT(monster->Position().x, x + 1);
    // Both must live through the first 0.9 seconds of the dance and be dead by 1.1, so the running
    // is seen before the end.
    EXPECT_FALSE(monster->IsDead() || summon->IsDead());
    Loop::Run(0.2);
    EXPECT_TRUE(monster->IsDead() && summon->IsDead());
}

TEST_F(DanceTest, TheBattlePetsDanceBesideTheHelper) {
    BeginWithBattlePets();
    WinTheBox();
    AwaitDance();
    Loop::Run(9);
    // The pets line up in front of the helper at 1.05, 2.1 and 3.15.
    for (int i = 0; i < 3; ++i) EXPECT_NEAR(pets[i]->Position().x - helper->Position().x, 1.05f * (i + 1), 0.2f) << i;
    AwaitItsEnd();
    EXPECT_EQ(Has(ASSET::GOLD), gold) << "nobody has tapped";
}

}  // namespace
