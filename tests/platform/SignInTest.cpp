/*
 * Checks how the client sets up, signs in, settles account conflicts and links providers when the
 * outside service fails, stays silent or is cancelled. Each test plans outcomes for named calls,
 * passes Hear() as the listener and reads the answers with Heard(), which lets the loop run.
 * Network trouble in the set-up is handled by a retry popup, and the listener hears nothing until
 * a try succeeds. A cancelled sign-in is reported as "no" at once.
 */
#include "platform/GamePlatform.h"
#include "platform/bridge/VRELVantorPlugin.h"
#include "platform/sdk/AuthV4Helper.h"
#include "tests/platform/PlatformTest.h"

using vrel::AuthV4::ProviderType;

namespace {

using Accounts = PlatformTest;

TEST_F(Accounts, AnAnswerComesInALaterFrameAndASecondSetUpAtOnce) {
    // Even without delay the listener must not be called from inside setup(), so `heard` is still
    // empty right after it. The second setup() answers within the call and does not reach the
    // service again.
    outside.delay = 0;
    Manager()->setup(Hear());
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_THAT(Heard(), ElementsAre("yes"));
    EXPECT_THAT(Global::Data::User().provideList, testing::Contains(ProviderType::VREL));
    Manager()->setup(Hear());
    EXPECT_THAT(heard, ElementsAre("yes"));
    EXPECT_EQ(outside.CallsOf("AuthV4.setup").size(), 1u);
}

TEST_F(Accounts, ThreeNetworkFailuresShowThreePopups) {
    outside.Plan("AuthV4.setup", "network", 3);
    Manager()->setup(Hear());
    // Each press starts the next try. The listener gets one "yes" after the third popup and no
    // "no" in between.
    for (int failure = 0; failure < 3; ++failure) {
        EXPECT_THAT(Heard(), IsEmpty());
        ASSERT_EQ(Popup(), Util::UIText("UI_ETC_205"));
        PressPopup();
    }
    EXPECT_THAT(Heard(), ElementsAre("yes"));
    EXPECT_EQ(Panels().TimesShown(UI_PANEL::POPUP_PANEL), 3u);
}

TEST_F(Accounts, ASilentServiceEndsInTheRetryPopupWhoseBackKeyRetriesToo) {
    outside.Plan("AuthV4.checkMaintenance", "silent");
    Manager()->checkMaintenance(Hear());
    EXPECT_THAT(Heard(VRELVantorPlugin::PATIENCE + 1), IsEmpty());
    ASSERT_EQ(Popup(), Util::UIText("UI_ETC_205"));
    // Closes the popup without running its action, as the back key does; the retry must start all
    // the same.
    Panels().End(UI_PANEL::POPUP_PANEL);
    EXPECT_THAT(Heard(), ElementsAre("yes"));
}

TEST_F(Accounts, AfterFailuresTheSignInScreenStillReachesTheCaller) {
    outside.Plan("AuthV4Helper.signIn", "cancel");
    outside.Plan("AuthV4.showSignIn", "cancel");
    Manager()->signIn(Hear());
    // showSignIn() takes no listener: its answers go to the one given to signIn(). The call made
    // after "yes" is the third, and the listener, already served, hears nothing of it.
    for (const char* answer : {"no", "no", "yes"}) {
        EXPECT_THAT(Heard(), ElementsAre(answer));
        Manager()->showSignIn();
    }
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(vrel::AuthV4::getPlayerInfo().playerId, outside.saved.player.playerId);
}

TEST_F(Accounts, AConflictAtStartUpIsSettledOrFailsTheSignIn) {
    // The conflict is planned for both sign-ins. The first fails because the Google id cannot be
    // fetched; the second gets it and asks the server which account belongs to it.
    outside.Plan("AuthV4Helper.signIn", "conflict", 2);
    outside.Plan("ProviderGoogle.getGooglePlayerId", "network");
    Manager()->signIn(Hear());
    EXPECT_THAT(Heard(), ElementsAre("no"));
    PressPopup();

    Manager()->signIn(Hear());
    EXPECT_THAT(Heard(), ElementsAre("yes"));
    const auto asked = server.journal.Answered("_platform_auth_get").at(0);
    EXPECT_EQ(asked.Field("authType"), "1");
    EXPECT_EQ(asked.Field("googleKey"), "google-20000000002");
    EXPECT_EQ(asked.Field("isOption"), "false");
    EXPECT_FALSE(outside.CallsOf("AuthV4Helper.showConflict").at(0).Has("playerData"));
}

TEST_F(Accounts, TakingTheOtherAccountEndsTheGameEvenByTheBackKey) {
    StartServices();
    GamePlatform::Inst()->SetIsLogin(1);
    // Links the other Facebook identity on the server, so the conflict screen has a game account
    // whose level it can show.
    Ask<App::Net::PlatformAuthLink>(R"({"authType": 3, "userId": "facebook-20000000002"})");
    outside.Plan("AuthV4Helper.connect", "conflict");
    outside.Plan("AuthV4Helper.showConflict", "switch");
    Manager()->connect(ProviderType::FACEBOOK, Hear());
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(outside.CallsOf("AuthV4Helper.showConflict").at(0)["playerData"]["game_data"]["Player Level"].Text(),
              "1");
    EXPECT_EQ(Popup(), Util::UIText("CONFLICT_USER_CHANGE_TEXT"));
    EXPECT_EQ(GamePlatform::Inst()->IsLogin(), -100);

    EXPECT_FALSE(Loop::IsQuitting());
    // Closing without the popup's action is the back key again. The game must go on until then and
    // quit in the next step, and the restarted client is the other player.
    Panels().End(UI_PANEL::POPUP_PANEL);
    Loop::Step();
    EXPECT_TRUE(Loop::IsQuitting());
    Restart();
    EXPECT_EQ(Manager()->playerInfo->playerId, 20000000002);
}

TEST_F(Accounts, ALinkIsThereAfterARestartUntilItIsUndone) {
    StartServices();
    Manager()->connect(ProviderType::VREL, Hear());
    EXPECT_THAT(Heard(), ElementsAre("yes"));
    // The link is read by a new client, so it must come from what the service kept, not from
    // memory.
    Restart();
    EXPECT_THAT(vrel::AuthV4::getPlayerInfo().providerInfoData.Keys(), ElementsAre(ProviderType::VREL));
    Manager()->disconnect(ProviderType::VREL, Hear());
    EXPECT_THAT(Heard(), ElementsAre("yes"));
    EXPECT_THAT(vrel::AuthV4::getPlayerInfo().providerInfoData.Keys(), IsEmpty());
}

}  // namespace
