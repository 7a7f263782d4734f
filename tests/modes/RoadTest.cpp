/*
 * Plays the road of stages on the practice server and checks which stage follows a win or a loss,
 * which ends are reported and how gold, stones and boxes get to the account. Each test replaces
 * constants and tables as it needs, calls Start or StartPlanet, and then drives the fights with
 * Win, Lose or Kill. The stages loaded are collected in loads, and Sent lists a field of the
 * requests that the server noted, so most expectations are sequences that can be followed step by
 * step. Tricks planned on the server stand for refused, late, doubled or lost messages.
 */
#include "battle/kinds/Helper.h"
#include "battle/mode/Spread.h"
#include "core/enums/GUILD_SEASON_STATE.h"
#include "engine/journey/NodePath.h"
#include "model/social/Guild.h"
#include "practice/server/ReportedGold.h"
#include "practice/society/Guilds.h"
#include "tests/support/StageTest.h"

using Practice::Trick;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr char BOX_AT_2[] = R"([{ID: 1, MapID: 1, Stage: 2, BoxID: 102, Reborn: -1}])";
// Opening this stage's box adds a character, which a later test uses to see when the box takes
// effect.
constexpr char HERO_AT_1[] = R"([{ID: 1, MapID: 1, Stage: 1, BoxID: 801, Reborn: -1}])";

class StageRoad : public StageTest {
protected:
    const App::Game::UnitList& Monsters() { return mode->UnitsOf(UNIT_GROUP::ENEMY); }
};

TEST_F(StageRoad, AClearLeadsOnALossLeadsBackAndBothEndsRepeat) {
    consts["Stage_Max"] = 3;
    Start();
    Lose();
    Win(2);
    Lose();
    Win(3);
    // Stage 1 is lost and repeated, two wins lead to 2 and 3, and a loss leads back to 2. Of the
    // last three wins the first reaches 3, and the others repeat it because Stage_Max is 3.
    EXPECT_THAT(loads, ElementsAre(1, 1, 2, 3, 2, 3, 3, 3));
}

TEST_F(StageRoad, TheVictorsAreSeenForAMomentAndPayLikeThoseWhoLeftAtOnce) {
    Start(3);
    Kill(UNIT_GROUP::PLAYER);
    const BigInteger gold = Balance(ASSET::GOLD);
    ASSERT_TRUE(StepUntil([&] { return mode->IsEnd(); }, 5));
    // The condition is never true, so this simply lets 0.6 seconds pass. Meanwhile the monsters
    // must still stand there and no gold may arrive. It is paid by the time the next stage loads.
    StepUntil([] { return false; }, 0.6);
    EXPECT_FALSE(Monsters().empty());
    EXPECT_EQ(Balance(ASSET::GOLD), gold);
    LoadsNext();
    EXPECT_GT(Balance(ASSET::GOLD), gold);
}

TEST_F(StageRoad, EveryThirdPlainWinIsReportedAndNoLoss) {
    Start();
    Win(7);
    Lose();
    // The first win is reported, then every third one after it. Stage 8 is lost and leaves no
    // report.
    EXPECT_THAT(Sent(END), ElementsAre("1", "4", "7"));
}

TEST_F(StageRoad, ARewardStageIsReportedAtOnceAndStartsTheCountAnew) {
    tables["MapReward"] = BOX_AT_2;
    Start();
    Win(5);
    // Stage 2 is reported because of its box, and the count of three starts again there. So the
    // next report is 5 and not 4.
    EXPECT_THAT(Sent(END), ElementsAre("1", "2", "5"));
    EXPECT_EQ(user.BoxInven().GetOr(102), 1);
}

TEST_F(StageRoad, ADanceIsReportedWonOrLost) {
    // A ratio of 10000 makes each of these stages a bonus stage, and no delay lets the box appear
    // at once.
    consts["STAGE_BOX_SPAWN_RATIO"] = 10000;
    consts["STAGE_BOX_SPAWN_DELAY"] = 0;
    Start(20);
    for (const UNIT_GROUP loser : {UNIT_GROUP::ENEMY, UNIT_GROUP::ENEMY, UNIT_GROUP::PLAYER}) {
        ASSERT_TRUE(mode->IsBonusStage());
        Kill(loser);
        EXPECT_TRUE(Reaches(STAGE_STATE::DANCE));
        LoadsNext();
    }
    EXPECT_THAT(Sent(END, "bDance"), ElementsAre("1", "1", "1"));
    // A lost dance is reported too, with bClear "0", whereas the loss of a plain stage is not
    // reported.
    EXPECT_THAT(Sent(END, "bClear"), ElementsAre("1", "1", "0"));
}

TEST_F(StageRoad, APartyThatClearsTheStageFirstStaysForTheDance) {
    consts["STAGE_BOX_SPAWN_RATIO"] = 10000;
    Start(20);
    Kill(UNIT_GROUP::ENEMY);
    ASSERT_TRUE(Reaches(STAGE_STATE::DANCE));
    // Four seconds later the party must still be dancing, 5.5 away from the helper, and not on its
    // way to the next stage.
    Loop::Run(4);
    ASSERT_EQ(mode->State(), STAGE_STATE::DANCE);
    EXPECT_NEAR(mode->GetUnit(HERO)->Position().x, mode->Helper()->Position().x, 5.5);
}

TEST_F(StageRoad, TheGoldActionsAddUpToTheWalletOnABadLine) {
    Start();
    const BigInteger before = Balance(ASSET::GOLD);
    // The tricks are used up in this order by the reports of the stage ends, repeated ones
    // included.
    const Trick tricks[] = {{Trick::DROP}, Trick::Delay(7), {Trick::DOUBLE}, {Trick::IGNORE}};
    for (const Trick& trick : tricks) server.mischief.Plan(END, trick);
    Win(10);
    Loop::Run(5);
    // Leaving sends what has been gathered since the last report, so the books can be compared
    // only after this and Settle.
    mode->Leave();
    Settle();

    EXPECT_GT(Balance(ASSET::GOLD), before + 1000);
    // The wallet, the sum of the actions told and the server's balance must agree. A doubled
    // report must not pay twice, and a lost one must not lose gold.
    EXPECT_EQ(before + Practice::ReportedGold(server.journal), Balance(ASSET::GOLD));
    server.Edit([&](Practice::Player& player) { EXPECT_EQ(player.Balance(ASSET::GOLD), Balance(ASSET::GOLD)); });
}

TEST_F(StageRoad, GoldOfLongFightsIsToldThoughTheirEndsAreNot) {
    Start();
    Win();
    mode->Pause();
    // The pause makes the second fight long. The end of stage 2 is not reported, yet the server's
    // balance must match, so the gold has to travel in another request.
    Loop::Run(16);
    mode->Resume();
    Win();
    EXPECT_THAT(Sent(END), ElementsAre("1"));
    server.Edit([&](Practice::Player& player) { EXPECT_EQ(player.Balance(ASSET::GOLD), Balance(ASSET::GOLD)); });
}

TEST_F(StageRoad, GoldIsSyncedOnceInFiveSecondsAndWaitsMeanwhile) {
    Start();
    // Keeps the fight from adding gold of its own, so that only the actions added here count.
    mode->Pause();
    mode->Helper()->SwitchQuest(true);
    auto& gathered = App::Net::AssetApplyGold::Inst();
    EXPECT_FALSE(mode->SyncForGolds(false)) << "nothing to tell, but the five seconds begin";
    gathered.Add(1, 2011, "7");
    // Three seconds after the first call the sync is still barred, even though there is now
    // something to tell.
    Loop::Run(3);
    mode->SyncForGolds(true);
    EXPECT_THAT(Sent("_asset_apply_gold"), IsEmpty());

    gathered.Add(1, 2011, "8");
    // Makes 5.1 seconds since the first call, so the next sync goes out.
    Loop::Run(2.1);
    mode->SyncForGolds(true);
    EXPECT_THAT(Sent("_asset_apply_gold", "actions.1.value"), ElementsAre("8"));
    EXPECT_THAT(Sent("_asset_apply_gold", "helper.golds"), ElementsAre(mode->StageGainGolds().ToNet()));
}

TEST_F(StageRoad, ARefusedRewardStageIsPlayedAndReportedAgain) {
    tables["MapReward"] = BOX_AT_2;
    Start(2);
    server.mischief.Plan(END, Trick::Refuse("__busy"));
    Win(2);
    // The refusal sends the party back to stage 2, since its box would otherwise be lost. The
    // second report is accepted, and the box is there once and not twice.
    EXPECT_THAT(loads, ElementsAre(2, 2, 3));
    EXPECT_THAT(Sent(END), ElementsAre("2", "2"));
    EXPECT_EQ(user.BoxInven().GetOr(102), 1);
}

TEST_F(StageRoad, SoIsOneThatFailsSeveralStagesLater) {
    tables["MapReward"] = BOX_AT_2;
    Start(2);
    // Three ignored attempts delay the refusal until the party is several stages further on.
    server.mischief.Plan(END, Trick::IGNORE, 3);
    server.mischief.Plan(END, Trick::Refuse("__busy"));
    Win(3);
    Lose();
    // Three wins lead from 2 to 5 and the loss leads back to 4. Only then does the failure of
    // stage 2 take effect, and the next load is 2 instead of 5.
    ASSERT_THAT(loads, ElementsAre(2, 3, 4, 5, 4));
    LoadsNext();
    EXPECT_EQ(loads.back(), 2);
    Win();
    Settle();
    EXPECT_EQ(user.BoxInven().GetOr(102), 1);
}

TEST_F(StageRoad, ARefusedPlainStageIsLetGo) {
    Start();
    server.mischief.Plan(END, Trick::Refuse("__busy"));
    Win(2);
    // A plain stage has no box to lose, so the party goes on to 3 without playing stage 1 again.
    EXPECT_THAT(loads, ElementsAre(1, 2, 3));
}

TEST_F(StageRoad, AnOpenedBoxWaitsForTheEndOfItsStageButNotBeyondTheScene) {
    tables["MapReward"] = HERO_AT_1;
    Start();
    Kill(UNIT_GROUP::ENEMY);
    ASSERT_TRUE(Reaches(STAGE_STATE::WAIT));
    ASSERT_THAT(Sent(END), ElementsAre("1"));
    // The server has already answered, but the new character is held back while the stage is still
    // on. Leaving must hand it over, or it would be missing until the next sign-in.
    EXPECT_EQ(user.CharacterInven().Size(), 1u);
    mode->Leave();
    EXPECT_EQ(user.CharacterInven().Size(), 2u);
}

TEST_F(StageRoad, ThePartyIsDrawnRunningOnUntilTheNextStageHasIt) {
    Start();
    Kill(UNIT_GROUP::ENEMY);
    ASSERT_TRUE(Reaches(STAGE_STATE::WAIT));
    const Ref<App::Unit::GameUnit> hero = mode->GetUnit(HERO);
    const float x = hero->Position().x, shift = App::Game::Spread::Of(*hero).x;
    Loop::Run(0.3);
    // The unit itself stays exactly where it was. Only the offset used for drawing moves on, by
    // more than 1 in 0.3 seconds, and it must be back to zero when the next stage has the party.
    EXPECT_EQ(hero->Position().x, x);
    EXPECT_GT(App::Game::Spread::Of(*hero).x, shift + 1);
    LoadsNext();
    EXPECT_EQ(App::Game::Spread::Of(*hero), Vec3());
}

TEST_F(StageRoad, WhoReturnsWhileThePartyRunsOnSeesItLeave) {
    Start();
    Kill(UNIT_GROUP::ENEMY);
    ASSERT_TRUE(Reaches(STAGE_STATE::WAIT));
    Loop::Run(0.3);
    mode->OnRecvMapGameReturn();
    // Without this reset the party would be drawn away from its true place.
    EXPECT_EQ(App::Game::Spread::Of(*mode->GetUnit(HERO)), Vec3());
}

TEST_F(StageRoad, AMinuteWithoutDamageLosesTheStageAndItsMonstersGo) {
    Start(2);
    const size_t monsters = Monsters().size();
    ASSERT_TRUE(Reaches(STAGE_STATE::BATTLE));
    // Goes back to READY, in which nobody deals damage. After 59 seconds nothing has happened yet,
    // and the loss comes shortly after that.
    mode->SetState(STAGE_STATE::READY);
    Loop::Run(59);
    EXPECT_THAT(loads, ElementsAre(2));
    LoadsNext(2);
    EXPECT_THAT(loads, ElementsAre(2, 1));
    // Monsters left over from the lost stage would make this number larger.
    EXPECT_EQ(Monsters().size(), monsters);
}

TEST_F(StageRoad, TheCandyBoxStandsOnItsStageOnlyAndGoesWithTheScene) {
    const auto stands = [] { return !NodePath("eff_GetCandy_Idle*").Shown().empty(); };
    Start(1, 1, [](Practice::Player& player) {
        Practice::Guilds::In(player).ById(1).Admit(player.Id(), App::Enum::GUILD_MEM_GRD::NORMAL);
        player.account->guild->gid = 1;
    });
    // The guild's data has to arrive first. The season is then changed directly in the client's
    // copy.
    Settle();
    ASSERT_TRUE(Global::Data::Guild().Data());
    Global::Data::Guild().Season->state = static_cast<int>(App::Enum::GUILD_SEASON_STATE::COLLECT);
    Global::Data::Guild().Season->end = START + 3600;
    user.SetMimic(user.Guild());
    // Only stages 2 and 3 get a candy reward. The box must therefore be missing on 1, stand on 2,
    // go with the loss back to 1, stand again on 3 and vanish when the scene is left.
    for (const int stage : {2, 3}) {
        user.StageReward().Add(stage, Make<App::Net::StageReward>());
        user.StageReward()[stage]->_m = static_cast<int>(ASSET::GUILD_CANDY1);
    }
    server.mischief.Plan(BEGIN, Trick::Refuse("__invalid_data"), 9);  // a reply would bring the server's own rewards
    EXPECT_FALSE(stands());
    Win();
    EXPECT_TRUE(stands());
    Lose();
    EXPECT_FALSE(stands());
    mode->LoadForce(3, false);
    LoadsNext();
    EXPECT_TRUE(stands());
    mode->Leave();
    EXPECT_FALSE(stands());
}

TEST_F(StageRoad, MonstersOnOneSpotStandSideBySide) {
    // The 0 is no monster, so three of the four entries count. The first two of them share spot 1
    // and must be set apart, but by no more than 2.
    tables["LevelDesign_1"] = R"([{LevelID: 1, ID: [2011, 0, 2011, 2011], POS: [1, 1, 1, 3]}])";
    Start();
    ASSERT_EQ(Monsters().size(), 3u);
    EXPECT_EQ(mode->NpcNum(), 3);
    EXPECT_NE(Monsters()[0]->Position(), Monsters()[1]->Position());
    EXPECT_NEAR(Monsters()[0]->Position().x, Monsters()[1]->Position().x, 2);
}

TEST_F(StageRoad, APlanetHasItsOwnStagesLineUpsAndReports) {
    consts["PlanetStage_Max"] = 2;
    tables["StageData_2"] = R"([{Stage: 1, LevelID: 1, LevelPlus: 9, MapID: 6}, {Stage: 2, LevelID: 1, MapID: 6}])";
    tables["LevelDesign_2"] = R"([{LevelID: 1, ID: [2021], POS: [1]}])";
    StartPlanet(2);
    ASSERT_EQ(Monsters().size(), 1u);
    EXPECT_EQ(Monsters()[0]->Data()->Idx(), 2021);
    // LevelPlus 9 is added to level 1.
    EXPECT_EQ(Monsters()[0]->Data()->Level(), 10);

    Win(2);
    EXPECT_THAT(loads, ElementsAre(1, 2, 2));
    EXPECT_THAT(Sent("_map_begin"), ElementsAre("1", "2", "2"));
    // The second win is not reported, as in the story, where plain wins are told only now and
    // then. Every begin is.
    EXPECT_THAT(Sent("_map_end"), ElementsAre("1"));
    EXPECT_THAT(Sent(BEGIN), IsEmpty());
}

TEST_F(StageRoad, APlanetWithAnUnknownLineUpHasNoMonstersAndIsWonAtOnce) {
    // There is no table for the line-up "9". The stage must come up empty and lead on, not fail or
    // hang.
    tables["MapData"] = R"([{MapID: 1}, {MapID: 2, LoadLevelDesign: "9"}])";
    StartPlanet(2);
    EXPECT_THAT(Monsters(), IsEmpty());
    LoadsNext();
    EXPECT_THAT(loads, ElementsAre(1, 2));
}

TEST_F(StageRoad, StandByCharactersFindStonesAndRunIn) {
    // 1002 finds stones and does not appear on the field. 1003 runs in, 1005 has the same type but
    // no parameter and stays away, and 1004 comes only below the best stage, which is 3 here.
    tables["Standby"] = R"([{Index: 1, CharIdx: 1002, Type: 1, Parameter: [1, 0]},
        {Index: 100361, CharIdx: 1003, Type: 2, Parameter: [0, 1]}, {Index: 3, CharIdx: 1005, Type: 2},
        {Index: 4, CharIdx: 1004, Type: 3}])";
    Start(2, 3, [](Practice::Player& player) {
        for (const auto& [hero, skill] : {std::pair(1002, 1), {1003, 100361}, {1005, 3}, {1004, 4}}) {
            player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, hero);
            player.Hero(hero)->standby.Add(skill, Make<App::Net::Skill>(skill, 2));
        }
        // Only one hero is in the party, so the granted ones are free to stand by.
        player.account->slots = {HERO};
    });
    const auto standingBy = [&] {
        std::vector<int> heroes;
        for (const auto& unit : mode->UnitsOf(UNIT_GROUP::PLAYER))
            if (unit->Data()->IsStandBy) heroes.push_back(unit->Data()->Idx());
        return heroes;
    };
    EXPECT_THAT(standingBy(), ElementsAre(1003, 1004));
    mode->LoadForce(3, false);
    LoadsNext();
    EXPECT_THAT(standingBy(), ElementsAre(1003)) << "no jump from the best stage";

    mode->SendBegin(StageMode::BEFORE_REQUEST, nullptr);
    // Each of the two stages brought one stone. The extra request for the same stage brings none,
    // so the balance is 2.
    EXPECT_THAT(Sent(BEGIN, "gainStone"), ElementsAre("1", "1", "0"));
    EXPECT_EQ(Balance(ASSET::STONE), 2);
}

TEST_F(StageRoad, StonesOfStagesThatNobodyReportsLeaveWithThePlayer) {
    tables["Standby"] = "[{Index: 1, CharIdx: 1002, Type: 1, Parameter: [1, 0]}]";
    Start(5, 300, [](Practice::Player& player) {
        player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, 1002);
        player.Hero(1002)->standby.Add(1, Make<App::Net::Skill>(1, 2));
        player.account->slots = {HERO};
    });
    Win(6);
    // Six wins from stage 5 mean seven stages and one stone on each. Some are still untold here,
    // and leaving must send them.
    ASSERT_LT(Balance(ASSET::STONE), 7);
    mode->Leave();
    Settle();
    EXPECT_EQ(Balance(ASSET::STONE), 7);
}

TEST_F(StageRoad, AVisitorDoesNotWalkOnForTheLastHeroWhoFell) {
    tables["Standby"] = R"([{Index: 100361, CharIdx: 1003, Type: 2, Parameter: [0, 1]}])";
    Start(2, 3, [](Practice::Player& player) {
        player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, 1003);
        player.Hero(1003)->standby.Add(100361, Make<App::Net::Skill>(100361, 2));
        player.account->slots = {HERO};
    });
    Kill(UNIT_GROUP::ENEMY);
    ASSERT_TRUE(StepUntil([&] { return mode->IsEnd(); }, 5));
    // The hero falls after the win is decided, which leaves only the visitor standing. The win
    // must still count and lead to stage 3.
    mode->GetUnit(HERO)->ForceDie(false);
    EXPECT_TRUE(StepUntil([&] { return loads.back() == 3; }, 5));
}

}  // namespace
