/*
 * Checks the screens around sleeping: the bed that refuses, the window that sells extra steps for
 * tickets and diamonds, and the night itself. Each test first writes the state it needs straight
 * into the account, the user or the running events, then opens a screen and reads its labels and
 * buttons. Time is moved by hand, so that a sale or a season ends while its screen is open. The
 * server's journal then shows how many requests really went out.
 */
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/RunningEvents.h"
#include "net/operations/Sleeping.h"
#include "practice/society/Guilds.h"
#include "screens/sleep/GoodnightOutPanel.h"
#include "screens/sleep/GoodnightPanel.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using namespace App::Enum;
using Global::Data::User;

class SleepScreens : public ServerTest {
protected:
    // The members below are set up before this body runs, so the recorded battle is already in use
    // when the user is loaded.
    SleepScreens() { User().Init(account); }

    // An id or an opening.
    void Open(auto screen) {
        panels.ShowPanel(std::move(screen));
        Loop::Run(0.6);
    }
    // Takes the first node that is shown. If none is, at(0) throws and the test fails instead of
    // tapping something hidden.
    static void Click(const std::string& path) { NodePath(path).Shown().at(0)->Send("OnClick"); }
    static std::string Read(const std::string& path) { return NodePath(path).Single()->GetBelow<Label>()->GetText(); }
    static bool IsShown(const std::string& path) { return !NodePath(path).Shown().empty(); }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(SleepScreens, ABedSaysWhyThePartyCannotSleep) {
    struct Party {
        int best;
        float stages, karma;
        int slept;
        std::string why;
    };
    const auto& run = User().ScenarioReborn();
    // The first reason that applies is the one told: the party at stage 29 fails on every other
    // point too, but hears only of the stage. The last two differ by one: at 480 the night is used
    // up, at 479 the text is gone and the button is there.
    for (const Party& party : {Party{29, 0, 0, 0, "Too excited to sleep. Reach stage 30 here first."},
                               Party{30, 0, 0, 0,
                                     "The party does not know this road well enough yet. Return from "
                                     "here first."},
                               Party{30, 1, 0, 0,
                                     "The last return from here brought too little karma. Go farther "
                                     "once."},
                               Party{30, 1, 1, 480, "Good night"}, Party{30, 1, 1, 479, ""}}) {
        account->maxLv = party.best;
        run->stagePerMin = party.stages;
        run->karmaPerMin = party.karma;
        User().Sleep()->useTime = party.slept;
        Open(UI_PANEL::GOODNIGHT_SHOP_PANEL);
        EXPECT_EQ(IsShown("labelWhy") ? Read("labelWhy") : "", party.why);
        EXPECT_EQ(IsShown("GoodnightShopPanel/buttonConfirm"), party.why.empty());
        panels.End(UI_PANEL::GOODNIGHT_SHOP_PANEL);
        Loop::Run(0.6);
    }
}

// 25,000 karma at 2 returns: each step costs as much as the same karma of a return does.
TEST_F(SleepScreens, PriceChargeAndButtonFollowASaleThatEnds) {
    TestTables::UseWorld({{"Event", R"([{"Index": 1, "TypeID": 4, "OptType": 2, "Opt": 10}])"}});
    const auto sale = Make<App::Net::EventItem>();
    sale->category = 3;
    sale->value = 1;
    sale->end = Global::Utils().Secs() + 30;
    Global::Events() = Make<App::Net::EventMap>();
    Global::Events()->Add(1, sale);

    const GoodnightOutPanel::Opening night{.bonus = {.karma = 25000, .returns = 2}};
    const int usual = night.bonus.Price().usual;
    User().Assets()[ASSET::GOODNIGHT_TICKET]->SetCost("2");
    // One diamond short of the usual price: enough for a step during the sale, too little after
    // it.
    User().Assets()[ASSET::DIAMOND]->SetCost(std::to_string(usual - 1));
    Open(night);
    // Five taps stop at 3. Two steps use up the 2 tickets and the third is paid with diamonds,
    // which cost 10 while the sale lasts.
    for (int i = 0; i < 5; ++i) Click("buttonPlus");
    EXPECT_EQ(Read("labelCurUseCnt"), "3");
    EXPECT_EQ(Read("labelUseTicket"), "2");
    EXPECT_EQ(Read("labelUseDia"), "10");
    EXPECT_EQ(Read("labelEventCost"), "10");
    EXPECT_TRUE(IsShown("buttonNormal"));

    // The sale had 30 seconds left. The window stays open and must change its price by itself,
    // which also takes the button away.
    Time::PassRealTime(31);
    Loop::Run(0.1);
    EXPECT_EQ(Read("labelUseDia"), std::to_string(usual));
    EXPECT_EQ(Read("labelDiaCost"), std::to_string(usual));
    EXPECT_FALSE(IsShown("goEventIcon"));
    EXPECT_FALSE(IsShown("buttonNormal"));

    User().Assets()[ASSET::DIAMOND]->SetCost(std::to_string(usual));
    // The balance was changed behind the window's back, so it has to be told before the button can
    // return.
    panels.GetActiveBasePanel(UI_PANEL::GOODNIGHT_OUT_PANEL)->UpdateAsset(ASSET::DIAMOND);
    EXPECT_TRUE(IsShown("buttonNormal"));
    // Both taps find the button still shown, yet only one request to end the sleep may reach the
    // server.
    Click("buttonNormal");
    Click("buttonNormal");
    Settle();
    EXPECT_EQ(server.journal.Answered("_sleep_end").size(), 1u);
}

// Ore is found for the season that runs, and another may have begun by now.
TEST_F(SleepScreens, ASeasonThatEndsAtNightIsFollowedByTheNext) {
    Arrange([](Practice::Player& player) {
        // The guild's list of members and the player's own account both have to name the guild,
        // and the user is loaded again afterwards to learn of it.
        Practice::Guilds::In(player).ById(1).Admit(player.Id(), GUILD_MEM_GRD::NORMAL);
        player.account->guild->gid = 1;
    });
    User().Init(account);
    User().Sleep()->begin = Global::Utils().Secs();
    // The old season is kept at hand to see later that another has taken its place.
    const auto old = Global::Data::Guild().Season = Make<App::Net::Guild::Season>();
    old->end = Global::Utils().Secs() + 30;
    Open(GoodnightPanel::Opening{Make<App::Net::SleepGet::Ack>()});
    // 61 seconds take the night past the end of the season, which had 30 left.
    Time::PassRealTime(61);
    Loop::Run(1);
    Settle();
    EXPECT_NE(Global::Data::Guild().Season, old);
    Time::PassRealTime(60);
    Loop::Run(1);
    // Two minutes have passed, but ore was asked for only once.
    EXPECT_EQ(server.journal.Answered("_guild_mimic_candy").size(), 1u);
}

}  // namespace
