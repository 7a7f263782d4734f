// The server refuses the session in mid-game, and the client logs in anew.
#include "app/frame/GameManager.h"
#include "battle/managers/Battle.h"
#include "engine/base/Numbers.h"
#include "engine/content/Scenes.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/operations/AssetApplyGold.h"
#include "net/operations/Shops.h"
#include "practice/account/Road.h"
#include "tests/support/ServerTest.h"
#include "tests/support/Taps.h"
#include "ui/panels/Panel.h"

namespace {

using App::Enum::ASSET, App::Enum::REWARD_TYPE;
using App::Net::AssetApplyGold, App::Net::OpenBox;
using Global::Data::User;
using Practice::Player;
using Practice::Trick;

constexpr int SPEED = 12;  // a shop item, for an hour

float& SecondsOfSpeed(Player& player) {
    return player.account->shops[SPEED]->_t;
}

class NewSession : public OfflineServerTest {
protected:
    NewSession() {
        server.Edit([](Player& player) {
            player.account->maxLv = 100;
            player.account->stage = 20;
            player.account->nowMax = 19;
            player.GrantBox(101, 5);
            player.Give(ASSET::REBORN_TICKET, 1);
            player.Grant(REWARD_TYPE::SHOP_BUFF, 1, SPEED);
        });
        stepsConnection = false;
        Scenes::Load("Logo");
        EXPECT_TRUE(StepUntil([] { return !NodePath("goStart").Shown().empty(); }));
        Click("goStart");
        EXPECT_TRUE(StepUntil([] { return Global::UI::Panel().IsStageScene() && ApiTrans::Inst().IsIdle(); }));
        Loop::Run(1);
    }

    static BigInteger Gold() { return User().Assets()[ASSET::GOLD]->Value(); }
    // Earned on a line that is down.
    static void Earn(const BigInteger& gold) {
        User().Assets()[ASSET::GOLD]->Calculator(gold);
        AssetApplyGold::Inst().Add(AssetApplyGold::Req::Action::HELPER_QUEST, 1, gold.ToNet());
    }
    BigInteger GoldAtServer() {
        BigInteger gold;
        server.Edit([&](Player& player) { gold = player.Balance(ASSET::GOLD); });
        return gold;
    }
    void AwaitAccount() {
        const size_t before = server.journal.Answered("_account_get").size();
        EXPECT_TRUE(StepUntil([&] { return server.journal.Answered("_account_get").size() > before; }));
        EXPECT_TRUE(StepUntil([] { return !GameManager::Inst()->IsReloading(); }));
    }
};

}  // namespace

TEST_F(NewSession, WhatNobodyElseHasTouchedGoesOnWithAllThatWasNotToldYet) {
    server.mischief.Plan("_client_reconnect", Trick::Refuse("__unknown"));
    server.mischief.Plan("_open_box", Trick::CUT);
    App::Net::Ask<OpenBox>(Make<OpenBox::Req>(101, 1), nullptr, App::Net::SILENTLY);
    Loop::Step();
    Earn(1'000'000);
    User().SetReturnReservation(30, 1, false);
    server.Edit([](Player& player) {
        player.Give(ASSET::KARMA, 77);
        player.account->nowMax = 40;  // the answer that told of the way is lost
    });
    AwaitAccount();
    EXPECT_TRUE(User().GetReturnReservation().isReturnReservation);
    EXPECT_EQ(User().Assets()[ASSET::KARMA]->Value(), 77);
    EXPECT_GE(Gold(), 1'000'000);
    EXPECT_EQ(User().BoxInven().At(101), 4);
}

TEST_F(NewSession, AnAccountThatAnotherDeviceHasPlayedMeanwhileComesAheadOfAllReports) {
    server.mischief.Plan("_client_reconnect", Trick::DROP);
    server.CloseLines();
    Practice::AccountFile& file = *server.accounts->Find(1);
    User().SetReturnReservation(30, 1, false);
    const auto elsewhere = Make<Practice::Session>(*file.session);
    elsewhere->keyDigest = "elsewhere";
    server.SignIn(elsewhere, file);
    server.Edit([](Player& player) {
        player.SetBalance(ASSET::GOLD, 5'000'000);
        player.account->nowMax = 40;
        player.Hero(1001)->level.SetValue(50);
        player.Grant(REWARD_TYPE::SHOP_BUFF, 1, SPEED);
        const auto told = Make<App::Net::ScenarioBegin::Req::BuffTime>();
        told->ttl = ToInt(SecondsOfSpeed(player));
        Practice::Road::StoreTimers(player, {{SPEED, told}});
    });
    file.endedByUserKey.Clear();

    Earn(1'000);
    App::Net::Ask<OpenBox>(Make<OpenBox::Req>(101, 1), nullptr, App::Net::SILENTLY);
    server.journal.Clear();
    server.mischief.Plan("_account_get", Trick::IGNORE);
    EXPECT_TRUE(StepUntil([] { return GameManager::Inst()->IsReloading(); }));
    Loop::Run(2);
    Loop::SetFocus(false);
    Loop::SetFocus(true);
    AwaitAccount();
    const auto& entries = server.journal.entries;
    const auto first =
        std::ranges::find_if(entries, [](const auto& entry) { return entry.tid > 0 && !entry.result.empty(); });
    EXPECT_EQ(first->api, "_account_get");
    EXPECT_FALSE(User().GetReturnReservation().isReturnReservation) << "who plays there knew nothing of it";
    EXPECT_GE(Gold(), 5'000'000);
    Loop::Run(20);
    EXPECT_GE(GoldAtServer(), 5'000'000);
    server.Edit([](Player& player) { EXPECT_GT(SecondsOfSpeed(player), 7000) << "an hour was bought there"; });
}
