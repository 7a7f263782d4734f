// Every request of the caves' screens, refused, answered late and with a lost reply: each leaves a screen that works.
#include "net/records/RankingReward.h"
#include "practice/server/Mischief.h"
#include "practice/society/Standings.h"
#include "screens/cave/setup/CaveSettingPanel.h"
#include "tests/screens/cave/CaveScreenTest.h"

namespace {

using Practice::Trick;

// One request and the way to it. enter brings the test to the right screen before any trouble is
// planned. act sends the request and must work a second time from the screen that a refusal
// leaves, because the test then repeats it.
struct Request {
    const char* api;
    void (*enter)(class CaveRequests&);
    void (*act)(class CaveRequests&);
};

// REFUSED is answered with an error, SLOW after a delay of 4, and LOST has its reply dropped.
NAMED_ENUM(Trouble, REFUSED, SLOW, LOST);

// The using lines make protected members of the base public, because the lambdas in REQUESTS stand
// outside the class and could not call them otherwise.
class CaveRequests : public CaveScreenTest, public testing::WithParamInterface<std::tuple<Request, Trouble>> {
public:
    using CaveScreenTest::EnterAt, CaveScreenTest::STALL, CaveScreenTest::FIGHT, CaveScreenTest::Open,
        CaveScreenTest::panels, CaveScreenTest::run, CaveScreenTest::Shows, CaveScreenTest::SignUp,
        CaveScreenTest::StepUntil, CaveScreenTest::Tap;

    void SetUpRun() {
        SignUp();
        Open(CAVE_SETTING_PANEL);
        // A run needs somebody in the party, so 1001 is tapped only when the first place is still
        // empty.
        if (!user.CaveInfo->data->pcList[0]->idx) Tap("CaveSettingPanel/1001");
    }
    void MeetCoins() {
        EnterAt(COIN);
        EXPECT_TRUE(StepUntil([] { return Shows("CaveGoodsPanel/buttonGrp"); }));
    }
    void Claim() {
        const auto reward = Make<App::Net::RankingReward>();
        // Only the place of yesterday is asked for, and on the test's calendar that is this date.
        // With another one no request would be sent.
        reward->rankingDate = "2026-12-31";
        // On a repeat the panel is still open and would keep its old arguments, so it is closed
        // and given time to go before it opens again.
        panels.End(CAVE_SETTING_PANEL);
        Loop::Run(0.6);
        Open(CaveSettingPanel::Opening{.reward = reward});
    }

protected:
    void Plan(const char* api, Trouble trouble) {
        if (trouble == Trouble::REFUSED) server.mischief.Plan(api, Trick::Refuse("__not_saved"));
        if (trouble == Trouble::SLOW) server.mischief.Plan(api, Trick::Delay(4));
        if (trouble == Trouble::LOST) server.mischief.Plan(api, Trick::DROP);
    }
};

const Request REQUESTS[] = {
    {"_cave_init", [](auto& test) { test.SetUpRun(); }, [](auto& test) { test.Tap("CaveSettingPanel/buttonStart"); }},
    {"_cave_buy_booster", [](auto& test) { test.SetUpRun(); },
     [](auto& test) {
         // The slot only opens the offer. The request goes out with the button in the second
         // panel, which needs its time to appear.
         test.Tap("BoosterSlot/Picture");
         Loop::Run(0.6);
         test.Tap("MineDefenseSlotItemBuyPanel/buttonDia");
     }},
    {"_cave_ranking_get", [](auto& test) { test.SetUpRun(); },
     [](auto& test) { test.Tap("CaveSettingPanel/buttonRank"); }},
    {"_cave_ranking_reward",
     [](auto& test) {
         test.SignUp([](Practice::Player& player) {
             auto& standings = player.world.Page<Practice::Standings>();
             // Both days get the same single entry, so the player has a place to be rewarded for.
             standings.yesterday = standings.today = {{.uid = player.Id(), .nick = "Ember", .caveDistance = 50}};
         });
     },
     [](auto& test) { test.Claim(); }},
    {"_cave_redraw_luckycoin", [](auto& test) { test.MeetCoins(); },
     [](auto& test) { test.Tap("CaveGoodsPanel/buttonRetryByDiamond"); }},
    {"_cave_buy_goods", [](auto& test) { test.EnterAt(test.STALL); },
     [](auto& test) { test.Tap("CaveGoodsPanel/Pivot/button"); }},
    {"_cave_get_rewards", [](auto& test) { test.EnterAt(test.FIGHT); },
     [](auto& test) {
         // Leaving a run asks for a confirmation first, and the rewards are requested by its yes
         // button.
         test.Tap("CaveMainPanel/buttonReturn");
         Loop::Run(0.6);
         test.Tap("ConfirmPanel/buttonYes");
     }},
};

// Runs each of the seven requests with each of the three troubles, 21 cases in all. The trouble is
// planned after enter, so that it meets the request under test and not one on the way there.
TEST_P(CaveRequests, LeaveAScreenThatWorks) {
    const auto& [request, trouble] = GetParam();
    request.enter(*this);
    Plan(request.api, trouble);
    request.act(*this);
    Settle();
    Loop::Run(0.6);
    // A refusal must grant nothing and say so in a popup. Once that is closed, the same tap has to
    // succeed, so no button may stay locked.
    if (trouble == Trouble::REFUSED) {
        EXPECT_EQ(Granted(request.api), 0u);
        ASSERT_TRUE(panels.IsOpen(POPUP_PANEL));
        panels.BackBtnCtrl();
        Loop::Run(0.6);
        request.act(*this);
        Settle();
    }
    // Exactly one: a slow or lost reply has to be dealt with by the client without a second tap,
    // and without buying or claiming twice.
    EXPECT_EQ(Granted(request.api), 1u);
    EXPECT_FALSE(panels.IsOpen(SMALL_CONNECTING_PANEL));
}

INSTANTIATE_TEST_SUITE_P(Each, CaveRequests,
                         testing::Combine(testing::ValuesIn(REQUESTS),
                                          testing::Values(Trouble::REFUSED, Trouble::SLOW, Trouble::LOST)),
                         [](const auto& info) {
                             // The + 1 drops the leading underscore of the name, so "_cave_init"
                             // with REFUSED becomes "cave_init_REFUSED".
                             return std::string(std::get<0>(info.param).api + 1) + "_" +
                                    EnumName(std::get<1>(info.param));
                         });

}  // namespace
