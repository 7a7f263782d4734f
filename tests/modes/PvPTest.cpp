// A duel on an account of the practice server, without its screens.
#include "modes/pvp/PvP.h"

#include "battle/kinds/PC.h"
#include "battle/tools/FieldScene.h"
#include "core/enums/DECK_SLOT.h"
#include "core/time/CUtils.h"
#include "engine/motion/figure/Figure.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/records/Deck.h"
#include "tables/rows/CAccountLv.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using namespace App::Enum;
using namespace App::Net;
using Global::Data::User;

// Gives every test a duel account with the team 1001, 1002 and 1003, party level 3, league 1 and
// 100 points. The account is edited before SignIn, so that User() starts with these values. A test
// calls Begin before it touches mode, because mode is empty until then, and it may call Begin
// again once IsOver has returned true.
struct Duel : OfflineServerTest {
    Duel() {
        server.Edit([](Practice::Player& player) {
            for (const int hero : {1002, 1003}) player.Grant(REWARD_TYPE::CHARACTER, 1, hero);
            player.account->partyLv = 3;
            player.account->pvp->league = 1;
            player.account->pvp->points = 100;
            player.account->pvp->team = {1001, 1002, 1003};
        });
        User().Init(SignIn());
    }

    void Begin() {
        // Load throws without a match, as the last test shows, so both requests are made and
        // settled before the mode is created.
        User().PvPGetNext(nullptr);
        Settle();
        User().PvPGameStart(nullptr);
        Settle();
        const auto scene = FieldScene::Create();  // the last one has been left
        mode = Make<App::Game::PvP>();
        scene->Play(mode);
        mode->Load();
        ASSERT_TRUE(StepUntil([&] { return mode->State() == STAGE_STATE::BATTLE; }));
        // Forgets the requests made so far. A test with two duels would otherwise find the first
        // one's report as well, and Sent would answer "not once".
        server.journal.Clear();
    }
    App::Game::UnitList Side(UNIT_GROUP side) const { return mode->UnitsOf(side); }
    void Kill(UNIT_GROUP side) {
        // Side returns its list by value, so the loop runs over a copy and does not depend on what
        // a death does to the mode's own list.
        for (const auto& unit : Side(side)) unit->ForceDie(false);
    }
    // So that nobody falls before the test says so.
    void Harden() {
        for (const auto side : {UNIT_GROUP::PLAYER, UNIT_GROUP::ENEMY})
            for (const auto& unit : Side(side)) unit->SetHP("1000000000");
    }
    // The end is read from the user's pvpInfo, which is empty once the duel has been settled. The
    // limit of 90 leaves room for a duel that uses its full 60 seconds.
    bool IsOver() {
        return StepUntil([&] { return !User().pvpInfo; }, 90);
    }
    // Reads one field of the duel's end report. No report, or more than one, gives "not once", and
    // a missing field gives "none", so comparing with a real value also checks that exactly one
    // report was answered.
    std::string Sent(const std::string& field) {
        const auto sent = server.journal.Answered("_pvp_game_end");
        return sent.size() == 1 ? sent[0].Field(field).value_or("none") : "not once";
    }

    Ref<App::Game::PvP> mode;
};

TEST_F(Duel, BothSidesFightUntilOneHasFallen) {
    Begin();
    ASSERT_EQ(Side(UNIT_GROUP::PLAYER).size(), 3);
    ASSERT_EQ(Side(UNIT_GROUP::ENEMY).size(), 3);
    ASSERT_TRUE(IsOver());
    EXPECT_EQ(server.journal.Answered("_pvp_game_end").size(), 1);
    const auto account = FetchAccount();
    // Nobody steers this fight, so its outcome is open. The sum of 1 says that the server counted
    // it exactly once, whichever way it went.
    EXPECT_EQ(account->pvp->win + account->pvp->lose + account->pvp->tie, 1);
    EXPECT_EQ(account->pvp->points, User().PvP()->points);
}

TEST_F(Duel, AWinIsReportedOnceAndPaid) {
    // Both are read before Begin, so the ticket is missed whether the start or the end of the duel
    // takes it.
    const BigInteger diamonds = User().Assets()[ASSET::DIAMOND]->Value();
    const int tickets = User().PvPTicket()->Count();
    Begin();
    Kill(UNIT_GROUP::ENEMY);
    ASSERT_TRUE(IsOver());
    // "not once" and "none" differ from "0" too. It is the next line that makes sure of a single
    // report.
    EXPECT_NE(Sent("player.1001"), "0");
    EXPECT_EQ(Sent("timeout"), "0");
    // The win adds 12 points to the 100 from the fixture, while PrevPoint keeps the number from
    // before the duel.
    EXPECT_EQ(User().PvP()->points, 112);
    EXPECT_EQ(mode->PrevPoint(), 100);
    EXPECT_GT(User().Assets()[ASSET::DIAMOND]->Value(), diamonds);
    EXPECT_EQ(User().PvPTicket()->Count(), tickets - 1);

    const auto account = FetchAccount();
    EXPECT_EQ(account->pvp->win, 1);
    // The account is fetched anew from the server, so these lines compare its books with what the
    // client made of the reply.
    EXPECT_EQ(account->assets()[static_cast<int>(ASSET::DIAMOND)], User().Assets()[ASSET::DIAMOND]->Value());
    EXPECT_EQ(account->boxInven.GetOr(102), User().BoxInven().GetOr(102));
    EXPECT_EQ(account->shops[12]->TTL(), User().Shops()[12]->TTL());
}

TEST_F(Duel, GivingUpLosesItButNotOnceItIsWon) {
    Begin();
    mode->OnConfirmGiveUp();
    ASSERT_TRUE(IsOver());
    // The test kills nobody before giving up, yet all three heroes are reported with "0", as if
    // they had fallen.
    for (const char* hero : {"player.1001", "player.1002", "player.1003"}) EXPECT_EQ(Sent(hero), "0");
    EXPECT_EQ(User().PvP()->lose, 1);

    Begin();
    Kill(UNIT_GROUP::ENEMY);
    // Giving up only after IsEnd puts it behind the decision. It must not turn the win into a
    // second loss.
    ASSERT_TRUE(StepUntil([&] { return mode->IsEnd(); }));
    mode->OnConfirmGiveUp();
    ASSERT_TRUE(IsOver());
    EXPECT_EQ(User().PvP()->win, 1);
}

TEST_F(Duel, TheTimeEndsItAndSoDoesTheServersClock) {
    Begin();
    Harden();
    EXPECT_NEAR(mode->RemainTime(), 60, 0.1);
    ASSERT_TRUE(IsOver());
    // With hardened units only the clock can end the duel. Running out of time is a tie, and it is
    // not what the report calls a timeout.
    EXPECT_EQ(mode->RemainTime(), 0);
    EXPECT_EQ(Sent("timeout"), "0");
    EXPECT_EQ(User().PvP()->tie, 1);

    Begin();
    Harden();
    // Puts the server's limit one second into the past while the mode's own clock still has nearly
    // 60 seconds. This end is reported with timeout "1".
    User().pvpInfo->ttl = Global::Utils().Secs() - 1;
    ASSERT_TRUE(IsOver());
    EXPECT_EQ(Sent("timeout"), "1");
}

// Each use of the player's is answered within five seconds, up to three times. A lantern for longer rages is its
// owner's.
TEST_F(Duel, TheOpponentRagesBack) {
    Begin();
    Harden();
    // The lantern is set on the player only. His hero's rage must exceed RAGEMODE_DURATION, and no
    // opponent's may.
    User().ShopBuff().Set(SHOP_BUFF::RAGE_TIME_UP, 10);
    const auto rages = [this] {
        return std::ranges::any_of(Side(UNIT_GROUP::ENEMY), [](const auto& unit) { return unit->RageMode(); });
    };
    EXPECT_FALSE(rages());
    ASSERT_TRUE(mode->BeginRageMode(*Side(UNIT_GROUP::PLAYER).front()));
    EXPECT_FALSE(mode->BeginRageMode(*Side(UNIT_GROUP::PLAYER).back())) << "there was one charge";
    EXPECT_GT(Side(UNIT_GROUP::PLAYER).front()->RageTime(), Table::Const("RAGEMODE_DURATION"));
    EXPECT_TRUE(StepUntil(rages, 6));
    for (const auto& unit : Side(UNIT_GROUP::ENEMY)) EXPECT_LE(unit->RageTime(), Table::Const("RAGEMODE_DURATION"));
}

TEST_F(Duel, TheTeamFightsWithTheDuelDeckWhateverItWears) {
    // Plays one duel with the given weapon worn by hero 1001 and the other given weapon in the
    // saved duel deck, where 0 means no deck. It returns the weapon's picture and the attack, so
    // that two calls can be compared as a whole.
    const auto fight = [this](int worn, int saved) {
        server.Edit([=](Practice::Player& player) {
            // The lambda runs four times on one account, so the weapon is granted only the first
            // time. The decks are cleared each time to keep an earlier call's deck out of the
            // next.
            if (!player.account->weaponInven.Contains(1004)) player.Grant(REWARD_TYPE::WEAPON, 1, 1004);
            player.Hero(1001)->weapon = worn;
            player.account->decks.Clear();
            if (saved == 0) return;
            const auto deck = Make<Deck>();
            deck->items.Add(1001, Make<Deck::EquipInfo>());
            deck->items[1001]->weaponIdx = saved;
            player.account->decks.Add(static_cast<int>(DECK_SLOT::PVP), deck);
        });
        // The edit changed the server's account only, so the client loads it again before the
        // duel.
        User().Init(FetchAccount());
        Begin();
        const auto hero = mode->GetUnit(1001);
        const std::pair seen(hero->Viewer()->GetBelow<Figure>()->SlotPicture("weapon"),
                             mode->ATK(*hero->Data(), nullptr));
        mode->OnConfirmGiveUp();
        EXPECT_TRUE(IsOver());
        return seen;
    };
    const auto plain = fight(1001, 0), strong = fight(1004, 0);
    EXPECT_GT(strong.second, plain.second);
    // Worn 1001 with 1004 in the deck must equal worn 1004 without a deck, in looks and in attack.
    // The next line checks the reverse, so a better worn weapon does not help either.
    EXPECT_EQ(fight(1001, 1004), strong);
    EXPECT_EQ(fight(1004, 1001), plain);
}

TEST_F(Duel, LevelsDoNotCountButTheLeagueDoes) {
    Begin();
    // Row 3 belongs to the party level that the fixture sets.
    const auto league = Table::Reader().AccountLv[3];
    for (const auto side : {UNIT_GROUP::PLAYER, UNIT_GROUP::ENEMY}) {
        const auto& hero = *Side(side).front()->Data();
        // The second argument is the level, and 500 gives no more than 1. The third one does
        // count.
        EXPECT_EQ(mode->MaxHP(hero, 500, 0), mode->MaxHP(hero, 1, 0));
        EXPECT_GT(mode->MaxHP(hero, 1, 5), mode->MaxHP(hero, 1, 1));
        EXPECT_GE(mode->MaxHP(hero, 1, 1), BigInteger(hero.Desc->HP) * BigInteger(league.PvPHPadjust()));
    }
}

TEST_F(Duel, AReportWaitsForAnotherCoveredRequest) {
    Begin();
    // The ignored team request is still open when the duel is given up, so the report has to wait
    // behind it. The loss must be counted all the same.
    server.mischief.Plan("_pvp_team_set", Practice::Trick::IGNORE, 3);  // longer than the way home waits
    const auto edit = Make<PvPTeamSet::Req>();
    edit->team = {1001};
    App::Net::Ask<PvPTeamSet>(edit, nullptr, {.covered = true});
    mode->OnConfirmGiveUp();
    ASSERT_TRUE(IsOver());
    EXPECT_EQ(User().PvP()->lose, 1);
}

TEST_F(Duel, WithoutAMatchThereIsNone) {
    EXPECT_THROW(Make<App::Game::PvP>()->Load(), GameError);
}

}  // namespace
