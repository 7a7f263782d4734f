/*
 * Plays stages on the practice server and checks how rage charges refill and last from stage to
 * stage, what a return pays and when a reserved one starts, and how planet tickets are priced and
 * shown. Constants and tables are replaced before Start or StartPlanet, so that the mode finds
 * them from its first stage on. After that the tests work through the shared mode and user, and
 * compare these with the requests that the server has noted. The reward tests use round
 * parameters, so each expected number can be worked out by hand.
 */
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "modes/maps/PlanetUtil.h"
#include "tables/rows/CEffects.h"
#include "tables/texts/UIText.h"
#include "tests/support/StageTest.h"

using Practice::Trick;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Rage : public StageTest {
protected:
    Ref<App::Unit::GameUnit> Fighter() { return mode->GetUnit(HERO); }
    // Looks below the fighter for a node named like the last part of the effect's prefab path. In
    // a path without a slash rfind gives npos, and adding 1 wraps it to 0, so the whole text is
    // the name.
    bool Burns() {
        const std::string flames = Table::Reader().Effects[Table::ConstInt("RAGEMODE_EFFECT")].Prefab();
        return static_cast<bool>(Fighter()->Viewer()->FindBelow(flames.substr(flames.rfind('/') + 1)));
    }
};

TEST_F(Rage, ChargesRefillWithTimeUpToTheMaximum) {
    consts["RAGEMODE_GAUGE_COOLTIME"] = 60;
    Start();
    mode->Pause();
    // Takes 10 seconds off the period of 60, which leaves 50 for a charge.
    user.ShopBuff().Set(App::Enum::SHOP_BUFF::RAGE_COOL_DOWN, 10);
    App::Net::Rage& rage = *user.Rage();

    const struct {
        // With a period of 50, 49 seconds give no charge and a gauge of 49 / 50 = 98 per cent. 125
        // seconds give two charges, and the 25 left over make 50 per cent. At the maximum of 3 the
        // gauge shows 0, and time beyond it is lost.
        int held, secondsAway, count;
        float gauge;
    } cases[] = {{0, 49, 0, 98}, {0, 125, 2, 50}, {1, 125, 3, 0}, {3, 125, 3, 0}, {0, 1'000'000, 3, 0}};
    for (const auto& each : cases) {
        rage.count = each.held;
        rage.time = 0;
        rage.last = static_cast<double>(Global::Utils().Secs() - each.secondsAway);
        EXPECT_EQ(mode->RageCount(), each.count) << each.secondsAway;
        EXPECT_FLOAT_EQ(mode->RageGuage(), each.gauge) << each.secondsAway;
    }

    rage.count = 0;
    // The last case had a million seconds to its credit. Only one charge comes now, so the
    // readings above must have moved the start of the count up to the present. It also comes
    // although the stage is paused.
    Loop::Run(51);
    EXPECT_EQ(mode->RageCount(), 1);
    // A reduction of 60 leaves a period of 0. That must neither fill the charges at once nor break
    // the division.
    user.ShopBuff().Set(App::Enum::SHOP_BUFF::RAGE_COOL_DOWN, 60);
    Loop::Run(2);
    EXPECT_EQ(mode->RageCount(), 1) << "no period, no charge";
}

TEST_F(Rage, CostsAChargeAddsLevelsAndCarriesIntoTheNextStage) {
    Start();
    EXPECT_FALSE(mode->BeginRageMode()) << "before the battle";
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    // Taken before the rage begins. Level 1 in rage must hit as hard as level 26 without it, so
    // the rage is worth 25 levels.
    const BigInteger atLevel26 = mode->atk(*Hero(), 26, 1);
    const int charges = mode->RageCount();

    ASSERT_TRUE(mode->BeginRageMode());
    EXPECT_FALSE(mode->BeginRageMode());
    EXPECT_EQ(mode->RageCount(), charges - 1);
    EXPECT_EQ(mode->atk(*Hero(), 1, 1), atLevel26);

    // Twenty seconds of pause must not be taken from the rage, which still has to have more than 5
    // seconds left after the win.
    mode->Pause();
    Loop::Run(20);
    mode->Resume();
    Win();
    EXPECT_GT(mode->RemainRageTime(), 5);
    EXPECT_TRUE(Fighter()->RageMode());
    EXPECT_TRUE(Burns()) << "the last stage took the flames with it";
    EXPECT_TRUE(StepUntil([&] { return mode->RemainRageTime() == 0; }));
    // The added levels end with the rage.
    EXPECT_LT(mode->atk(*Hero(), 1, 1), atLevel26);
}

TEST_F(Rage, BegunInABonusStageItLeavesNoDanceForTheNext) {
    // A ratio of 10000 makes the bonus certain, and a rage of 60 seconds is meant to outlast both
    // wins. The stages must simply follow one another, none of them repeated.
    consts["STAGE_BOX_SPAWN_RATIO"] = 10000;
    consts["RAGEMODE_DURATION"] = 60;
    Start(20);
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    ASSERT_TRUE(mode->BeginRageMode());
    Win(2);
    EXPECT_THAT(loads, ElementsAre(20, 21, 22));
}

TEST_F(Rage, AfterAWipeOutItGivesNothingAndCostsNothing) {
    Start();
    Kill(UNIT_GROUP::PLAYER);
    // Read after the wipe-out, so the comparison below shows only what the refused call did.
    const int charges = mode->RageCount();
    EXPECT_FALSE(mode->BeginRageMode());
    EXPECT_EQ(mode->RemainRageTime(), 0);
    EXPECT_EQ(mode->RageCount(), charges);
}

class Returns : public StageTest {
protected:
    // 10 + 2 min(100, s)^2 + 3 s, and above 100 another 5 + 4 (s - 90)^2.
    void UseRoundNumbers() {
        // 1 is the constant, 2 and 3 are the factor and the power, both 2, 4 is the knee at 100
        // and 0 is the factor of the plain term. The names with _1 hold the same for the part
        // above the knee, where 90 is subtracted first.
        const std::pair<const char*, float> values[] = {{"0", 3},   {"1", 10},  {"2", 2},   {"3", 2},   {"4", 100},
                                                        {"1_1", 5}, {"2_1", 4}, {"3_1", 2}, {"4_1", 90}};
        for (const auto& [name, value] : values) consts[std::string("REBORN_REWARD_PAR") + name] = value;
        consts["REBORN_PLANET_REWARD_PAR1"] = 5;
        consts["REBORN_PLANET_REWARD_PAR2"] = 2;
        consts["REBORN_MIN_STAGE"] = 50;
        // Without passives the party level's bonus is the only one left, and Karma divides by just
        // that.
        tables["Passive"] = "[]";
    }
    // Without the half per cent that party level 1 adds.
    int Karma(int stage, bool doubled) { return RoundToInt(mode->RebornReward(stage, doubled).ToDouble() / 1.005); }

    void ReserveAt100(bool doubled, int diamonds) {
        consts["REBORN_MIN_STAGE"] = 50;
        Start(100, 0, [=](Practice::Player& player) {
            // Pays away all diamonds first, so that the account holds exactly the number asked for
            // and 0 really means none.
            player.Pay(ASSET::DIAMOND, player.Balance(ASSET::DIAMOND));
            player.Give(ASSET::FREE_DIAMOND, diamonds);
            player.Give(ASSET::REBORN_TICKET, 1);
        });
        user.SetReturnReservation(100, 1, doubled);
    }
};

TEST_F(Returns, TheStoryPaysByTheFormulaAroundItsKnee) {
    UseRoundNumbers();
    Start();
    const struct {
        // The formula's s is the stage plus one. Stage 48 gives 10 + 2 * 49 * 49 + 3 * 49 = 4959,
        // and stage 100 gives 20010 + 303 + 5 + 4 * 11 * 11 = 20802. Stage 0 pays nothing instead
        // of 15. The base reward starts at stage 49, where s reaches REBORN_MIN_STAGE.
        int stage, karma, base;
    } cases[] = {{0, 0, 0}, {48, 4959, 0}, {49, 5160, 5160}, {99, 20310, 20310}, {100, 20802, 20802}};
    for (const auto& each : cases) {
        EXPECT_EQ(Karma(each.stage, false), each.karma) << each.stage;
        EXPECT_EQ(Karma(each.stage, true), 2 * each.karma) << each.stage;
        EXPECT_EQ(mode->RebornBaseReward(each.stage), each.base) << each.stage;
    }
}

TEST_F(Returns, TheReturnBonusMultipliesBeforeTheDoubling) {
    UseRoundNumbers();
    tables["Passive"] = R"([{ID: 7, Type: 14, Target: 2, Parameter: [0.495, 0]}])";  // party level 1 adds 0.005
    Start(1, 0, [](Practice::Player& player) {
        player.account->luckyCoin = Make<App::Net::LuckyCoin>();
        player.account->luckyCoin->passiveIdList = {7};
    });
    // The bonuses add up to 0.495 + 0.005 = 0.5, so the reward is 20310 * 1.5 * 2. The base reward
    // knows neither the bonus nor the doubling.
    EXPECT_NEAR(mode->RebornReward(99, true).ToDouble(), 3 * 20310, 0.1);
    EXPECT_EQ(mode->RebornBaseReward(99), 20310);
}

TEST_F(Returns, APlanetScalesTheStageUnlessItsRowSaysNo) {
    UseRoundNumbers();
    tables["MapData"] = R"([{MapID: 1}, {MapID: 2, SoulFormula: 1}, {MapID: 3}])";
    StartPlanet(2);
    // On the planet s is multiplied by 5 and the result is divided by 2. Stage 19 gives 20 * 5 =
    // 100 and so half of 20310. Stage 20 gives 105, which is above the knee, and there the
    // doubling cancels the half.
    EXPECT_EQ(Karma(19, false), 20310 / 2);
    EXPECT_EQ(Karma(20, true), 20010 + 905 + 315);
    // The row of map 3 has no SoulFormula, so stage 99 pays as it does in the story.
    user.CurrentPlayingMap()->mapID = 3;
    EXPECT_EQ(Karma(99, false), 20310);
}

TEST_F(Returns, AReservedOneStartsWhenTheStageAfterItHasBegun) {
    ReserveAt100(true, 1000);
    const BigInteger karma = mode->RebornReward(100, true).Round();
    EXPECT_THAT(Sent("_game_reborn"), IsEmpty());
    Win();
    // A gold action of the old run that has not been sent yet. The return must drop it.
    App::Net::AssetApplyGold::Inst().Add(4, HERO, "-1", 99);
    mode->SendBegin(StageMode::BY_LOAD, nullptr);
    ASSERT_TRUE(StepUntil([&] { return user.Reborn()->count == 1; }));
    EXPECT_TRUE(App::Net::AssetApplyGold::Inst().actions.empty()) << "no level of the old run reaches the new one";
    EXPECT_THAT(Sent("_game_reborn", "bDouble"), ElementsAre("1"));
    EXPECT_EQ(Balance(ASSET::KARMA), karma);
}

TEST_F(Returns, AReservedOneWaitsForTheEndOfARide) {
    ReserveAt100(false, 0);
    Win();
    // The reservation for stage 100 is due after the win, but it is held back in the state JUMP.
    // It starts once stage 110 has been loaded.
    mode->SetState(STAGE_STATE::JUMP);
    Settle();
    EXPECT_THAT(Sent("_game_reborn"), IsEmpty());
    mode->LoadForce(110, false);
    ASSERT_TRUE(StepUntil([&] { return user.Reborn()->count == 1; }));
    EXPECT_EQ(loads.back(), 110);
}

TEST_F(Returns, WithoutDiamondsItIsPlainAndWhenRefusedThePlanEndsAndTheBattleGoesOn) {
    ReserveAt100(true, 0);
    server.mischief.Plan("_game_reborn", Trick::Refuse("__busy"));
    Win();
    // The doubled return was reserved without a diamond to pay for it, so it is sent as a plain
    // one. The refusal then clears the reservation, so that it is not tried again.
    EXPECT_THAT(Sent("_game_reborn", "bDouble"), ElementsAre("0"));
    EXPECT_FALSE(mode->IsPause());
    EXPECT_FALSE(user.GetReturnReservation().isReturnReservation);
}

using Planets = StageTest;

TEST_F(Planets, TicketsGetDearerAndTheMenuOpensPastTheLowestKingdomStage) {
    tables["Planet"] = R"([{Index: 1, BanDealerID: [1003, 0, 1001]}, {Index: 2, RequiredGachaWorldLevel: 50},
        {Index: 3, RequiredGachaWorldLevel: 30}])";
    Start();
    App::Net::MapTicket& tickets = *user.MapTicket();
    tickets._b = 5;
    tickets._d = Global::Utils().ToLocalTime();
    tickets._d2 = Global::Utils().Secs();
    EXPECT_EQ(PlanetUtil::CalculatePurchasingFuelCost(0), 0);
    // Tickets are priced one by one and summed. The second and the third cost the same 150.
    EXPECT_EQ(PlanetUtil::CalculatePurchasingFuelCost(3), 130 + 150 + 150);

    // The lowest level among the planets that name one. Planet 1 names none and does not pull it
    // down to 0.
    EXPECT_EQ(PlanetUtil::RequiredClearCapsuleKingdomStage(), 30);
    EXPECT_FALSE(PlanetUtil::IsContentsUnlocked());
    // The 0 in the row is an empty place and is left out, while the order of the others stays.
    EXPECT_THAT(PlanetUtil::GetBanDealerIDs(1), ElementsAre(1003, 1001));
    EXPECT_EQ(PlanetUtil::GetStageData(3, 120).mapID, 3);
    EXPECT_FALSE(PlanetUtil::GetStageData(5, 1));
}

TEST_F(Planets, TheFuelLabelShowsATimeOnlyWhileATicketIsMissing) {
    Start();
    const auto count = Node::Create("count")->Add<Label>(), charge = Node::Create("charge")->Add<Label>();
    user.MapTicket()->_g = Global::Utils().Secs();
    // Three tickets are the maximum, so the time is hidden. With two it shows, and the loop ends
    // there, so the text checked below belongs to two tickets.
    for (const int tickets : {3, 2}) {
        user.MapTicket()->_c = tickets;
        PlanetUtil::SetFuelToLabel(*count, *charge);
        EXPECT_EQ(count->GetText(), Text::Format("{0}/3", tickets));
        EXPECT_EQ(charge->GetNode()->IsActive(), tickets < 3);
    }
    EXPECT_THAT(charge->GetText(), testing::EndsWith("0 " + Util::UIText("UI_Dungeon_002", "")));
}

}  // namespace
