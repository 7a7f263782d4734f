/*
 * Tests the options screens: linking an account to a provider, the consents for notices, and the
 * change of a nickname. OptionScreens signs in first, and the tests then plan failures either at
 * the game server, through its mischief, or at the publisher, through outside. What the player
 * sees is compared with what both sides have stored. Edits on the server reach the client's user
 * through Reload, so a test that edits has to call it before it relies on the new values.
 */
#include "core/settings/CInfo.h"
#include "engine/base/Numbers.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextInput.h"
#include "platform/manager/VRELManager.h"
#include "practice/Server.h"
#include "screens/options/AccountLink.h"
#include "tables/texts/UIText.h"
#include "tests/support/ScreenTest.h"

namespace {

using enum App::Enum::UI_PANEL;
using App::Enum::ASSET;
using Practice::Player;
using Practice::Trick;
using vrel::AuthV4::ProviderType;

class OptionScreens : public ScreenTest {
protected:
    // Signs in at the publisher and gives it a second to finish, since the linking and the notices
    // below work on the signed-in player.
    OptionScreens() {
        user.Init(account);
        VRELManager::shared()->signIn(nullptr);
        Loop::Run(1);
    }
    // Replaces the client's copy of the account by the server's present one.
    void Reload() { user.Init(FetchAccount()); }
};

constexpr int GOOGLE = 1, FACEBOOK = 3;  // as the game server numbers them

// One way for a link to end. The arrange function runs before LinkAccount and sets up the
// obstacle, and told and isLinked say what must come of it.
struct LinkCase {
    const char* name;
    // In the game server's numbering; the test turns it into the publisher's ProviderType.
    int provider;
    // A plain function pointer, so the lambdas in the table can't capture anything and get all
    // they change as arguments: the server, the publisher's side and the player's own account
    // file.
    void (*arrange)(Practice::Server& server, Practice::Outside& outside, Practice::AccountFile& own);
    // A key or error code, not the text itself; the test looks the text up with Util::ErrorText.
    const char* told;
    // False unless a case says otherwise, so a new case counts as a failed link by default.
    bool isLinked = false;
};

// GoogleTest finds this by its name and prints the case's name instead of the bytes of the struct.
void PrintTo(const LinkCase& each, std::ostream* out) {
    *out << each.name;
}

// The ids under which the player is known at the providers. The same MINE leads to success on the
// player's own account and to UI_ETC_299 on a foreign one.
constexpr char MINE[] = "facebook-20000000001", GOOGLE_ID[] = "google-20000000001";

const LinkCase LINKS[] = {
    {"Free", FACEBOOK, [](auto&, auto&, auto&) {}, "UI_ACCOUNT_CONNECT_COMPLETE", true},
    {"Own", FACEBOOK,
     [](auto&, auto&, auto& own) {
         // The link is already there with the same id, so linking again counts as done and not as
         // a conflict.
         own.links = {{FACEBOOK, MINE}};
     },
     "UI_ACCOUNT_CONNECT_COMPLETE", true},
    {"OwnGoogle", GOOGLE,
     [](auto&, auto&, auto& own) {
         own.links = {{GOOGLE, GOOGLE_ID}};
     },
     "UI_ACCOUNT_CONNECT_COMPLETE", true},
    {"Foreign", FACEBOOK,
     [](auto& server, auto&, auto&) {
         // A second account holds the very id that the player is about to link.
         server.accounts->Create().links = {{FACEBOOK, MINE}};
     },
     "UI_ETC_299"},
    {"AnotherOfItsKind", FACEBOOK,
     [](auto&, auto&, auto& own) {
         // The account already has a Facebook link, but with another id, and it isn't replaced.
         own.links = {{FACEBOOK, "my other self"}};
     },
     "UI_ETC_299"},
    {"NotConnected", FACEBOOK, [](auto&, auto& outside, auto&) { outside.Plan("AuthV4Helper.connect", "network"); },
     "UI_ETC_299"},
    {"NobodyConnected", FACEBOOK, [](auto&, auto& outside, auto&) { outside.Plan("AuthV4Helper.connect", "nobody"); },
     "UI_ETC_299"},
    {"NoGoogleId", GOOGLE,
     [](auto&, auto& outside, auto&) { outside.Plan("ProviderGoogle.getGooglePlayerId", "network"); }, "UI_ETC_299"},
    {"RefusedQuestion", FACEBOOK,
     [](auto& server, auto&, auto&) { server.mischief.Plan("_platform_auth_get", Trick::Refuse("__not_saved")); },
     "__not_saved"},
    {"RefusedLink", FACEBOOK,
     [](auto& server, auto&, auto&) { server.mischief.Plan("_platform_auth_link", Trick::Refuse("__not_saved")); },
     "__not_saved"},
    {"UnansweredLink", FACEBOOK,
     [](auto& server, auto&, auto&) { server.mischief.Plan("_platform_auth_link", Trick::DROP, 4); },
     "__expire_api_time"},
};

class Linking : public OptionScreens, public testing::WithParamInterface<LinkCase> {};

// Whatever happens, the player reads of it, nothing covers the screen, and the publisher knows of no more links than
// the game server.
TEST_P(Linking, EndsInTheRightMessage) {
    const LinkCase& each = GetParam();
    // Has to come before LinkAccount, as it plants the links and the planned failures which that
    // call will meet.
    each.arrange(server, outside, *server.accounts->Find(ParseInt64(user.Uid())));
    const ProviderType provider = each.provider == GOOGLE ? ProviderType::GOOGLE : ProviderType::FACEBOOK;
    int linked = 0;
    LinkAccount(provider, [&] { ++linked; });
    Loop::Run(0.6);
    Click("buttonYes");
    // The wide limit leaves room for UnansweredLink, where the popup comes only after the wait for
    // the dropped answers has run out.
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(POPUP_PANEL); }, 40));
    EXPECT_EQ(Read("LBMsg"), Util::ErrorText(each.told));
    EXPECT_FALSE(panels.IsOpen(CONNECTING_PANEL));
    // Compares a count with a bool: the callback must run exactly once after a link and not at all
    // otherwise, so a double call fails too.
    EXPECT_EQ(linked, each.isLinked);
    // The publisher's own list must agree, or a link refused by the game server would live on
    // there.
    EXPECT_EQ(vrel::AuthV4::getPlayerInfo().providerInfoData.Contains(provider), each.isLinked);
}

// The case's name becomes the end of the test's name, so it has to be unique and free of spaces
// and punctuation.
INSTANTIATE_TEST_SUITE_P(Cases, Linking, testing::ValuesIn(LINKS),
                         [](const auto& info) { return std::string(info.param.name); });

TEST_F(OptionScreens, ScheduledNoticesGoWithTheConsentForTheNightOnlyAtNight) {
    user.data->countryCode = "KR";
    // Hours since midnight of 1 January 2027: 23 is 23:00, 31 is 07:00 of the next day and 36 is
    // its noon. The map goes through them in rising order, which the loop below needs, as it can
    // only move the clock forward. The second number is how many notices survive the click.
    for (const auto& [hour, left] : std::map<int, size_t>{{23, 0}, {31, 0}, {36, 1}}) {
        while (Global::Utils().ToLocalTime() < LocalTime(2027, 1, 1).AddHours(hour)) Time::PassRealTime(60);
        // Given anew in each round, because the click of the round before took the consent back.
        outside.saved.isAgreeNight = true;
        panels.ShowPanel(OPTION_PANEL);
        Loop::Run(1);
        VRELManager::shared()->registerLocalPush("Lanternfolk", "The lamps are out.", 86400);
        Click("NightNews");
        Loop::Run(1);
        EXPECT_TRUE(Shows("NightNews/offObj"));
        EXPECT_EQ(outside.saved.notices.size(), left) << hour;
        VRELManager::shared()->unregisterLocalPushAll();
        panels.CloseAllSubPanel();
        Loop::Run(2);
    }
}

TEST_F(OptionScreens, AFailureAtThePublisherLeavesTheNoticesAsTheyWere) {
    panels.ShowPanel(OPTION_PANEL);
    Loop::Run(1);
    // Fails the first click alone: the switch stays on, and the second click gets through and
    // turns it off.
    outside.Plan("Push.setRemotePush", "network");
    Click("News");
    Loop::Run(3);
    EXPECT_TRUE(Shows("News/onObj"));
    Click("News");
    Loop::Run(3);
    EXPECT_TRUE(Shows("News/offObj"));
    EXPECT_FALSE(outside.saved.isAgreeNotice);
}

// The player starts with a name that is banned and with enough diamonds for two changes, so a
// double payment would show in the balance.
class Names : public OptionScreens {
protected:
    Names() {
        // Two banned words are enough. They match anywhere in a name and in any case: fLASHy fails
        // because of Ash.
        TestTables::UseWorld({{"BanKeyword", R"([{"Name": "Soot"}, {"Name": "Ash"}])"}});
        server.Edit([](Player& player) {
            player.account->nick = "Sootling";
            player.SetBalance(ASSET::DIAMOND, 250);
        });
        // The edit above changed the server's account alone; without this the client would keep
        // the old name and balance.
        Reload();
    }
    void Wish(const std::string& name) {
        NodePath("input").Shown().at(0)->Get<TextInput>()->SetValue(name);
        Click("buttonChange");
    }
};

TEST_F(Names, EachRuleSpeaksForItself) {
    panels.ShowPanel(NICK_NAME_PANEL);
    Loop::Run(0.6);
    // The last column is what remains in the input: a single letter stays there to be continued,
    // while the other refused names are cleared.
    const struct {
        const char *name, *answer, *left;
    } cases[] = {
        {"W", "UI_ETC_135", "W"},          {"Wick ", "UI_ETC_136", ""},
        {"W!ck", "UI_ETC_136", ""},        {"fLASHy", "__nick_banned", ""},
        {"Sootling", "__nick_banned", ""}, {"Wickerwren", "__nick_already_existed", ""},
    };
    for (const auto& [name, answer, left] : cases) {
        Wish(name);
        Settle();
        EXPECT_EQ(Read("labelNickName"), Util::UIText(answer)) << name;
        EXPECT_EQ(NodePath("input").Shown().at(0)->Get<TextInput>()->Value(), left) << name;
    }
    // Changes the name on the client alone. The answer below is read without a Settle in between,
    // so the comparison with the own name needs no request.
    user.UpdateNick("Ember");
    Wish("Ember");
    EXPECT_EQ(Read("labelNickName"), Util::UIText("__nick_same"));
}

TEST_F(Names, TwoFastTapsPayOnce) {
    panels.ShowPanel(NICK_NAME_PANEL);
    Loop::Run(0.6);
    Wish("Wick-er_1");
    // Falls before any Settle, so the first change is still under way when the button is pressed
    // again.
    Click("buttonChange");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(POPUP_PANEL); }));
    Settle();
    EXPECT_EQ(user.Nick(), "Wick-er_1");
    // One change costs 100: 250 - 100 = 150, while a second payment would leave 50.
    EXPECT_EQ(user.Assets()[ASSET::DIAMOND]->Value(), 150);
    EXPECT_EQ(FetchAccount()->nick, "Wick-er_1");
    EXPECT_FALSE(panels.IsOpen(NICK_NAME_PANEL));
}

TEST_F(Names, ABannedOneHasToGoAsSoonAsThatCanBePaid) {
    // One diamond short of the price. In this state the change is covered and the player may leave
    // by the close button.
    user.Assets()[ASSET::DIAMOND]->SetCost("99");
    panels.ShowPanel(NICK_PROHIBIT_PANEL);
    Loop::Run(0.6);
    EXPECT_TRUE(Shows("objCover"));
    EXPECT_TRUE(Shows("buttonClose"));

    user.Assets()[ASSET::DIAMOND]->SetCost("100");
    // The panel is told of the new balance by hand, as the test writes it straight into the asset;
    // after this call the cover is gone.
    panels.GetActiveBasePanel(NICK_PROHIBIT_PANEL)->UpdateAsset(ASSET::DIAMOND);
    EXPECT_FALSE(Shows("objCover"));
    // Now that the change can be paid, going back no longer closes the panel.
    panels.BackBtnCtrl();
    Loop::Run(1);
    ASSERT_TRUE(panels.IsOpen(NICK_PROHIBIT_PANEL));

    Wish("MyAshes");
    // The answer names the banned word that was found, Ash, and not the whole name that was typed.
    EXPECT_EQ(Read("labelNickName"), Text::Format(Util::UIText("UI_ETC_305"), "Ash"));
    Wish("Ember");
    EXPECT_TRUE(StepUntil([&] { return !panels.IsOpen(NICK_PROHIBIT_PANEL); }));
}

TEST_F(Names, ABannedOneIsNotPaidForAgainWhenTheAnswerWasLost) {
    panels.ShowPanel(NICK_PROHIBIT_PANEL);
    Loop::Run(0.6);
    // Stands for a change that the server carried out while its answer got lost. After both
    // reloads the panel sees an allowed name and closes without a Wish, so nothing is paid again.
    server.Edit([](Player& player) { player.account->nick = "Ember"; });
    Reload();
    panels.GetActiveBasePanel(NICK_PROHIBIT_PANEL)->Reload();
    EXPECT_TRUE(StepUntil([&] { return !panels.IsOpen(NICK_PROHIBIT_PANEL); }));
}

}  // namespace
