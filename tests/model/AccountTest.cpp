/*
 * Signs in to a practice server and checks the user model built from the account it sends.
 * NewAccount starts from a first login, Veteran from a filled old account with units, maps and a
 * guild. From there the tests reload, replace or block the account, move its progress and wallet,
 * and compare both the state and the lines that listeners heard. Heard returns what came since it
 * was last asked, so each comparison concerns the steps just before it.
 */
#include "core/Global.h"
#include "model/units/BattlePet.h"
#include "model/units/Helper.h"
#include "model/units/Pet.h"
#include "model/user/Links.h"
#include "net/connection/ServerNotices.h"
#include "net/operations/SignIn.h"
#include "practice/society/Guilds.h"
#include "tests/support/OldAccount.h"
#include "tests/support/UserTest.h"

namespace {

using namespace App;
using namespace App::Enum;
using Ids = std::vector<int>;

using NewAccount = UserTest;

// Prepare changes the player on the server's side, so the test meets the old account as the client
// does, through what is sent. The guild admits the player there as well.
struct Veteran : UserTest {
    Veteran() {
        OldAccount::UseTables();
        Prepare([](Practice::Player& player) {
            OldAccount::Fill(*player.account);
            Practice::Guilds::In(player).ById(OldAccount::GUILD).Admit(player.Id(), GUILD_MEM_GRD::NORMAL);
        });
    }
};

TEST_F(NewAccount, StandsAfterTheFirstLogin) {
    const int first = Table::ConstInt("Init_Character_ID");
    EXPECT_EQ(user.PC().Keys(), Ids{first});
    EXPECT_EQ(user.Helper()->Idx(), 3001);
    EXPECT_EQ(user.Stage(), 1);
    EXPECT_FALSE(user.IsPlayingMap());
    EXPECT_FALSE(user.bModified);
    EXPECT_GT(user.PC().At(first)->GameStats()[STATS::ATK], 0) << "from the first weapon";
    EXPECT_EQ(Core::Player::Inst().Uid(), account->uid);
    EXPECT_EQ(Core::Player::Inst().Balance(static_cast<int>(ASSET::DIAMOND)).ToNet(), Balance(ASSET::DIAMOND));

    // After a reset there is no account to read: the mirrored player loses its id, and asking for
    // the stage throws instead of returning a default.
    user.Reset();
    EXPECT_EQ(Core::Player::Inst().Uid(), "");
    EXPECT_THROW(user.Stage(), NullError);
}

TEST_F(Veteran, HasAllAsSent) {
    EXPECT_EQ(user.CharacterInven().Size(), 14u);
    EXPECT_EQ(user.WeaponInven().Size(), 400u);
    EXPECT_EQ(user.PC().Keys(), (Ids{1002, 1014})) << "the planet's party, in the order of the characters";
    EXPECT_EQ(user.BattlePets().Keys(), (Ids{9990, 9991, 9992}));
    EXPECT_EQ(user.BattlePets().At(9991)->fullWeaponSetIdx, 2);
    EXPECT_EQ(user.Pets().Size(), 3u);
    EXPECT_EQ(user.GetLeaderPet(), user.GetPet(1));
    EXPECT_EQ(user.Guild(), OldAccount::GUILD);
    // Thirty digits are far more than 64 bits hold, so balances are compared as text.
    EXPECT_EQ(Balance(ASSET::GOLD), "123456789012345678901234567890");
    EXPECT_EQ(Balance(ASSET::DIAMOND), "130");
    EXPECT_EQ(Balance(ASSET::FREE_DIAMOND), "30");
    EXPECT_FALSE(user.bModified);
    EXPECT_EQ(Core::Player::Inst().RebornCount(), 3);

    Listen();
    // Set to something other than 0 to show that a reload clears it.
    Global::Taps().wrongInputCount = 2;
    Reload();
    EXPECT_EQ(Heard(), Lines{"DIAMOND 130"}) << "nobody hears of units while the party is half built";
    EXPECT_EQ(Global::Taps().wrongInputCount, 0);
}

TEST_F(Veteran, AHundredReloadsLeaveNothingBehind) {
    // Counts what the pools have lent out. If a reload failed to return even one object, the
    // numbers after a hundred rounds would differ.
    const auto inUse = [] {
        return std::array{Global::Pool::ActiveSkill().InUseCount(), Global::Pool::ApplySkill().InUseCount(),
                          Global::Pool::UnitDesc().InUseCount()};
    };
    const auto atFirst = inUse();
    for (int round = 0; round < 100; ++round) {
        // A Lease watches an object without keeping it and turns false when the object's life
        // ends. After the reload all nine must be false, or something still holds on to the old
        // account.
        const std::vector<Lease<Object>> old = {user.data,
                                                user.FindPC(1001),
                                                user.FindPC(1002)->character,
                                                user.Helper(),
                                                user.GetPet(2),
                                                user.BattlePets().At(9990),
                                                user.Assets()[ASSET::GOLD],
                                                user.GameStats,
                                                user.WeaponInven()[1001]};
        // A Ref does keep its unit: it stays usable, with its description and stats, after the
        // user has let go of it. Clearing this last Ref ends it, which the lease beside it shows.
        Ref<Data::PC> fighting = user.FindPC(1014);  // a battle holds its units across a reload
        const Lease<Data::PC> fought = fighting;
        Reload();
        ASSERT_EQ(std::ranges::count_if(old, [](const auto& object) { return static_cast<bool>(object); }), 0);
        ASSERT_EQ(fighting->Desc->ID, 1014);
        ASSERT_GT(fighting->GameStats()[STATS::ATK], 0);
        fighting = nullptr;
        ASSERT_FALSE(fought);
    }
    EXPECT_EQ(inUse(), atFirst);
}

TEST_F(Veteran, ARecordThatComesBackKeepsItsUnit) {
    const auto kept = user.FindPC(1002);
    const auto next = FetchAccount();
    // Puts the very record that the unit was built on into the new account. A fresh record with
    // the same id would not do: as the test above shows, a plain reload ends the old units.
    next->characters.Add(1002, kept->character);
    user.Init(next);
    EXPECT_EQ(user.PC().At(1002), kept);
}

TEST_F(Veteran, ABlockedAccountIsEmpty) {
    // Being blocked delivers an account without content. The lists must come out empty, but
    // GameStats itself must still be there to be read.
    Net::ServerNotices::Inst().Blocked(Make<Net::Account>());
    EXPECT_TRUE(user.PC().IsEmpty() && user.Pets().IsEmpty() && user.Assets().IsEmpty());
    EXPECT_FALSE(user.Helper());
    EXPECT_TRUE(user.GameStats->chars.IsEmpty());
}

TEST_F(Veteran, ProgressBelongsToTheMapBeingPlayed) {
    const auto progress = [&] { return Ids{user.CurrentMapID(), user.Stage(), user.NowMax(), user.MaxLv()}; };
    user.SetStage(350);
    user.SetStage(10);
    // Going back to stage 10 does not lower the best of 350; NowMax stays one below that best.
    EXPECT_EQ(progress(), (Ids{3, 10, 349, 350}));
    EXPECT_EQ(user.highMaxLv(), 2000);
    EXPECT_EQ(user.AllSumRebornCount(), 99);

    EXPECT_EQ(user.LatestReborn(), user.ScenarioReborn()) << "a tie keeps the earlier";
    // Map 4 becomes the latest as soon as its last is greater, no longer equal.
    user.GetMapData(4)->reborn->last = 5;
    EXPECT_EQ(user.LatestReborn()->count, 4);

    // A map fresh from Make is not being played. It takes the place of the old map 3, so the count
    // stays at 3, but it goes to the end of the list.
    const auto stopped = Make<Net::Account::Map>();
    stopped->mapID = 3;
    user.ReplaceMapData(stopped);
    EXPECT_EQ(user.data->maps.back(), stopped);
    EXPECT_EQ(user.data->maps.size(), 3u);
    EXPECT_EQ(user.MapIdSelected, 3);
    // With no map being played, the stage and the best are no longer the map's 10 and 350 but 1500
    // and 2000, the latter being the highMaxLv seen above.
    EXPECT_EQ(progress(), (Ids{0, 1500, 0, 2000}));
    EXPECT_EQ(user.CurrentPlayingMapId(), 1);
    // The party changes too, from the planet's 1002 and 1014 to these three.
    user.ResetPC();
    EXPECT_EQ(user.PC().Keys(), (Ids{1001, 1003, 1005}));
}

TEST_F(Veteran, TheBestStageCountsMapsThatShareTheirWarp) {
    TestTables::UseWorld({{"MapData", R"([{"MapID":2,"WarpLenShare":1},{"MapID":3},{"MapID":4}])"}});
    // Low enough that a map decides the result. Map 3 has no WarpLenShare, so its 300 counts only
    // while it is being played; once it has stopped, 200 is the best.
    account->maxLv = 50;
    EXPECT_EQ(user.BestMaxLv(), 300);
    user.GetMapData(3)->state = MAP_STATE_TYPE::STOP;
    EXPECT_EQ(user.BestMaxLv(), 200);
}

TEST_F(NewAccount, TheWalletRoundsMirrorsKarmaAndTells) {
    Listen();
    const auto gold = user.Assets()[ASSET::GOLD];
    gold->SetCost("1000");
    gold->Calculator(-150);
    const auto action = gold->Action();
    EXPECT_EQ((Lines{action->cost, action->before, action->after}), (Lines{"-150", "1000", "850"}));
    // Amounts are added as whole numbers: 2.5 adds 3 and makes 853, 2.4 adds 2 and makes 855.
    gold->Calculator(2.5f);
    gold->Calculator(2.4f);
    user.Assets()[ASSET::KARMA]->Calculator(40);
    // Spending lowers KARMA to 10 but not KARMA_ACCUM, which keeps the 40 that were gained.
    user.Assets()[ASSET::KARMA]->Calculator(-30);
    // Tells nothing, whereas the same call on gold is heard as "GOLD 0".
    user.Assets()[ASSET::KARMA]->Reborn();
    gold->Reborn();
    EXPECT_EQ(Heard(), (Lines{"GOLD 1000", "GOLD 850", "GOLD 853", "GOLD 855", "KARMA 40", "KARMA 10", "GOLD 0"}));
    EXPECT_EQ(Balance(ASSET::KARMA_ACCUM), "40");
}

TEST_F(NewAccount, ANewSceneKeepsOnlyTheLastingListeners) {
    Listen();
    // Drops the listeners for levels and boxes and keeps those for weapons and claims, so two of
    // the four calls below are heard.
    user.ResetEvent();
    user.OnLevelUp(1, 2, 1);
    user.OnAddBox(1, 1);
    user.OnAddWeapon(5, 1);
    user.OnAchienement();
    EXPECT_EQ(Heard(), (Lines{"Weapon 5 1", "Claim"}));

    user.bModified = false;
    // A listener that throws must not cost the change: the error reaches the caller, but the user
    // is marked as modified all the same.
    user.GradeUpEvt.Add([](int, int) { throw GameError("deaf"); });
    EXPECT_THROW(user.OnGradeUp(1, 1), GameError);
    EXPECT_TRUE(user.bModified);
}

TEST_F(NewAccount, TellsWhenSomethingCanBeClaimed) {
    TestTables::UseWorld({{"Achievement", R"([{"ID":5,"Type":1,"MaxLevel":2,"AchLevel":[10,50]}])"},
                          {"Tutorial", R"([{"Index":1},{"Index":2,"MapID":1,"RewardConditionStage":30}])"}});
    Listen();
    const auto claims = [&](int count) {
        // No table knows 999. The unknown id must be passed over without keeping 5 from being
        // handled.
        Net::ServerNotices::Inst().Achieved({{999, 1}, {5, count}});
        return Heard().size();
    };
    EXPECT_EQ(claims(9), 0u);
    EXPECT_EQ(claims(10), 1u);
    // Level 2 is the highest in the table, so nothing is left to claim, though the value goes on
    // counting.
    user.Achievements()[5]->level = 2;
    EXPECT_EQ(claims(500), 0u);
    EXPECT_EQ(user.Achievements()[5]->value, 500);
    // Stage 30 on map 1 meets the condition of tutorial 2, so the claim now comes from there and
    // not from the achievement. Once 2 is listed as done, it is silent again.
    user.SetStage(30);
    EXPECT_EQ(claims(501), 1u);
    user.Tutorial().push_back(2);
    EXPECT_EQ(claims(502), 0u);
}

TEST_F(NewAccount, ALinkThatWasAppliedAsksForARestart) {
    struct Store : Data::StoreLink {
        void ConfirmAuthType() override { ++confirmed; }
        int confirmed = 0;
    };
    const Store& store = Data::StoreLink::Use<Store>();
    const auto request = Make<Net::PlatformAuthLink::Req>();
    // The first reply succeeds, but its request does not ask to apply the link. The next two ask
    // for it and fail. None of them may confirm.
    user.PlatformAuthLinkResp("success", "{}", request);
    request->apply = 1;
    user.PlatformAuthLinkResp("__expire_api_time", "", request);
    user.PlatformAuthLinkResp("__refused", "", request);
    EXPECT_EQ(store.confirmed, 0);
    // Clears away the popup, so that the message looked up below is the one from the successful
    // reply.
    panels.End(Enum::UI_PANEL::POPUP_PANEL);

    user.PlatformAuthLinkResp("success", "{}", request);
    EXPECT_EQ(store.confirmed, 1);
    // The link counts as confirmed before the player answers; carrying out the message's action is
    // what quits the game.
    panels.Last<Core::MessageOpening>().action();
    EXPECT_TRUE(Loop::IsQuitting());
}

}  // namespace
