// The server refuses the session in mid-game, and the client logs in anew.
#include "app/frame/GameManager.h"
#include "battle/managers/Battle.h"
#include "engine/content/Scenes.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/AssetApplyGold.h"
#include "net/operations/Shops.h"
#include "tests/support/ServerTest.h"
#include "tests/support/Taps.h"
#include "ui/panels/Panel.h"

namespace {

using App::Enum::ASSET;
using App::Net::AssetApplyGold, App::Net::OpenBox;
using Global::Data::User;
using Practice::Player;
using Practice::Trick;

// Logs in with a prepared account and lets the stage run, so that a test can break the session in
// the middle of play.
class NewSession : public OfflineServerTest {
protected:
    NewSession() {
        // The account is edited before the login, so the client's first copy already has these
        // values. The five boxes are what the test counts down from.
        server.Edit([](Player& player) {
            player.account->maxLv = 100;
            player.account->stage = 20;
            player.account->nowMax = 19;
            player.GrantBox(101, 5);
        });
        stepsConnection = false;
        Scenes::Load("Logo");
        EXPECT_TRUE(StepUntil([] { return !NodePath("goStart").Shown().empty(); }));
        Click("goStart");
        // Waiting for an idle ApiTrans keeps requests of the login out of what a test plans next.
        EXPECT_TRUE(StepUntil([] { return Global::UI::Panel().IsStageScene() && ApiTrans::Inst().IsIdle(); }));
        Loop::Run(1);
    }

    static BigInteger Gold() { return User().Assets()[ASSET::GOLD]->Value(); }
    // Earned on a line that is down.
    static void Earn(const BigInteger& gold) {
        // The client's own balance rises at once, while the same amount goes to AssetApplyGold as
        // an entry for the server.
        User().Assets()[ASSET::GOLD]->Calculator(gold);
        AssetApplyGold::Inst().Add(AssetApplyGold::Req::Action::HELPER_QUEST, 1, gold.ToNet());
    }
    void AwaitAccount() {
        // The login has fetched the account before, so only an answer beyond the present count
        // shows a new fetch.
        const size_t before = server.journal.Answered("_account_get").size();
        EXPECT_TRUE(StepUntil([&] { return server.journal.Answered("_account_get").size() > before; }));
        EXPECT_TRUE(StepUntil([] { return !GameManager::Inst()->IsReloading(); }));
    }
};

}  // namespace

TEST_F(NewSession, TheAccountComesWithAllThatWasDoneAndEarnedMeanwhile) {
    server.mischief.Plan("_client_reconnect", Trick::Refuse("__unknown"));
    server.mischief.Plan("_open_box", Trick::CUT);
    App::Net::Ask<OpenBox>(Make<OpenBox::Req>(101, 1), nullptr, App::Net::SILENTLY);
    Loop::Step();
    Earn(1'000'000);
    // Only the server knows of this karma, so the client can show 77 only from an account fetched
    // anew.
    server.Edit([](Player& player) { player.Give(ASSET::KARMA, 77); });
    AwaitAccount();
    EXPECT_EQ(User().Assets()[ASSET::KARMA]->Value(), 77);
    EXPECT_GE(Gold(), 1'000'000);
    // Five boxes less the one asked for: 5 would mean that the cut request was lost, 3 that it
    // counted twice.
    EXPECT_EQ(User().BoxInven().At(101), 4);
}
