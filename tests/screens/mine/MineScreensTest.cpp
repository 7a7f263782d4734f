/*
 * Opens the mine's ranking, reward, result and offer panels against a practice server and reads
 * back what their labels say. A test first sets the server's lists or the player's data, then
 * opens a panel, taps buttons by node path and runs the loop until the answer has come. Checks
 * look at both ends: the labels and the player's goods on one side, the server's journal of
 * requests on the other. The second fixture starts with a result panel already open, so its
 * account setup is part of what that panel shows.
 */
#include "tests/screens/shop/ShopPopupTest.h"

#include "battle/managers/Battle.h"
#include "core/codec/Zlib.h"
#include "core/enums/BUY_SLOT_TYPE.h"
#include "model/rules/Fevers.h"
#include "model/rules/Places.h"
#include "net/connection/TransQueue.h"
#include "net/records/MineRanking.h"
#include "net/records/RankingReward.h"
#include "practice/account/MineNotes.h"
#include "practice/society/Standings.h"
#include "screens/mine/MineDefensePanel.h"
#include "screens/mine/MineDefenseRankInfoPanel.h"
#include "screens/mine/MineDefenseRankRewardInfoPanel.h"
#include "screens/mine/MineDefenseSlotItemBuyPanel.h"
#include "tests/support/MineShift.h"
#include "ui/panels/links/FightResults.h"
#include "ui/widgets/ZYUIWrapContent.h"

namespace {

using namespace App::Net;
using enum App::Enum::UI_PANEL;
using testing::Contains;
using testing::Not;

class MineScreens : public ShopPopupTest {
protected:
    MineScreens() {
        // The loop calls the queue in its input phase, so a test waits for an answer just by
        // running the loop.
        Loop::At(Loop::Phase::INPUT).Add([] { TransQueue::Inst().Next(); });
    }

    // A top list of that day.
    void Publish(const char* day, const std::string& text) {
        server.content.Publish(Text::Format("/live/rank/mine/mine.{0}", day), text);
    }
    static Ref<MineRanking> Line(int place) {
        // The context has to be made as well, because the nick is written through it; place 7
        // becomes Wick7.
        const auto line = Make<MineRanking>();
        line->ranking = place;
        line->context = Make<MineRanking::Context>();
        line->context->nick = Text::Format("Wick{0}", place);
        return line;
    }
    static Lines Texts(const std::string& path) {
        Lines texts;
        for (const Ref<Node>& label : NodePath(path).Shown()) texts.push_back(label->Get<Label>()->GetText());
        return texts;
    }
};

// Both must fit the clock the tests run under, since the lists are published by day and a reward
// is claimed when its date is YESTERDAY.
constexpr char TODAY[] = "2027-01-01", YESTERDAY[] = "2026-12-31";

TEST_F(MineScreens, TwoHundredRankedPassThroughNineRows) {
    MineRankingAck list;
    for (int place = 1; place <= 200; ++place) list.ranker.push_back(Line(place));
    // The list for today is zipped JSON. The text for yesterday is neither, which is how the
    // failing tab is set up.
    Publish(TODAY, Zlib::Zip(Json::Encode(list)));
    Publish(YESTERDAY, "no list at all");
    // The record carries the nick Wick4, yet only its place may show: the name comes from the
    // player.
    Open(MineDefenseRankInfoPanel::Opening{.today = Line(4)});
    EXPECT_EQ(Read("objMyRank/lbRanking"), "4");
    EXPECT_EQ(Read("objMyRank/lbName"), Util::UIText("UI_ETC_103")) << "the player as they are now, without a name";
    EXPECT_THAT(Texts("UserMineDefenseRankItem/lbName"), Contains("Wick1"));

    const Ref<Node> rows = NodePath("rankingGrid").Single();
    // The focus counts from zero, so 199 is place 200. The grid has to get there by refilling its
    // nine rows, not by growing to two hundred children.
    rows->Get<ZYUIWrapContent>()->SetFocus(199);
    Loop::Run(3);
    EXPECT_EQ(rows->ChildCount(), 9);
    EXPECT_THAT(Texts("UserMineDefenseRankItem/lbName"), Contains("Wick200"));

    // A list that cannot be read is told, and the other day's stays out of the way.
    Tap("Yesterday");
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(POPUP_PANEL); }));
    EXPECT_FALSE(panels.IsOpen(SMALL_CONNECTING_PANEL));
    EXPECT_FALSE(Shows("UserMineDefenseRankItem"));
    panels.BackBtnCtrl();
    Loop::Run(0.6);
    Tap("Rewards");
    EXPECT_THAT(Texts("ChartLine/labelRank"), Not(Contains("")));
    Tap("Today");
    // The failure must not stick: today's rows come back after the other two tabs.
    EXPECT_TRUE(StepUntil([&] { return Shows("UserMineDefenseRankItem"); }));
}

TEST_F(MineScreens, OnlyYesterdaysPlaceIsRewardedAndOnlyOnce) {
    server.Edit([](Practice::Player& player) {
        player.account->mine->bestWaveRecord = 50;
        auto& standings = player.world.Page<Practice::Standings>();
        // One row for both days puts the player on place 1 with wave 50 in either list.
        standings.yesterday = standings.today = {{.uid = player.Id(), .nick = "Ember", .mineWave = 50}};
    });
    const auto reward = Make<RankingReward>();
    // Two days back: opening the panel still learns yesterday's place but claims nothing.
    reward->rankingDate = "2026-12-30";
    Open(MineDefensePanel::Opening{reward});
    Rest();
    EXPECT_TRUE(server.journal.Arrived("__mine_ranking_reward").empty());
    EXPECT_EQ(user.MineDefencePreviousRanking->ranking, 1);

    reward->rankingDate = YESTERDAY;
    const int before = Diamonds();
    Open(MineDefensePanel::Opening{reward});
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(MINE_DEFENCE_RANK_REWARD_INFO_PANEL); }));
    EXPECT_EQ(Diamonds(), before + 30);
    // Four labels joined together: place 1, wave 50, an empty share because the place is within
    // the first hundred, and x30 for the diamonds.
    EXPECT_EQ(Read("labelRecord") + Read("labelWave") + Read("labelPercent") + Read("labelRewardCount"), "150x30");
    Open(MINE_DEFENCE_SETTING_PANEL);
    Rest();
    // Opening a further mine panel after the claim must not send it again.
    EXPECT_EQ(server.journal.Arrived("__mine_ranking_reward").size(), 1u);
}

// A run of twenty waves is over, and mine fever may pay it again.
class MineResult : public MineScreens {
protected:
    MineResult() {
        // The account has to be ready before the panel opens. A best record of 15 lies below the
        // 20 waves of the opening, so a new best is shown and stored. With a single ticket, a
        // count of zero is the sign that the second payment went through.
        Prepare([](Practice::Player& player) {
            const auto fever = Make<IAP>(App::Data::MINE_FEVER);
            fever->_s = 3;
            fever->_d = Global::Utils().ToLocalTime().AddDays(30);
            player.account->iapHistory.Add(App::Data::MINE_FEVER, fever);
            player.account->mine->bestWaveRecord = 15;
            player.account->mineTicket->_c = 1;
            player.notes.Page<Practice::MineNotes>().paidWave = 20;
        });
        Global::Manager::Battle().SetMode(Make<MineShift>());
        const int gold = static_cast<int>(App::Enum::REWARD_TYPE::GOLD);
        // Two gold entries, 5 and 7, which the panel has to add up into one line of 12.
        Open(App::UI::MineResultOpening{20, {Make<RewardItem>(gold, 5, 0), Make<RewardItem>(gold, 7, 0)}});
    }
    static void AskForMore() {
        Tap("buttonOneMore");
        Loop::Run(0.6);
        Tap("ConfirmPanel/buttonYes");
    }
};

TEST_F(MineResult, IsPaidOnceMoreForATicket) {
    EXPECT_EQ(Texts("RewardInfoLine/label"), Lines{"[-]Gold x 12"});
    EXPECT_TRUE(Shows("objBestScore"));
    EXPECT_EQ(user.Mine()->bestWaveRecord, 20);

    // Spends twenty seconds of the reading time first, so that the second run of twenty shows
    // whether the payment has started it afresh.
    Loop::Run(20);
    AskForMore();
    ASSERT_TRUE(StepUntil([&] { return user.MineTicket()->Count() == 0; }));
    Loop::Run(0.6);
    EXPECT_THAT(Texts("RewardInfoLine/label"), Contains("[-]Red Seal x 2"));
    EXPECT_EQ(Read("labelOneMoreRewardDisable"), Util::UIText("UI_ETC_301"));
    Loop::Run(20);
    EXPECT_TRUE(panels.IsOpen(MINE_DEFENCE_RESULT_PANEL)) << "the time to read begins anew";
}

TEST_F(MineResult, IsPaidOnceMoreThoughThePlayerHasLeft) {
    const auto seals = [&] { return user.Assets()[ASSET::RED_TRANSSEAL]->Value(); };
    const BigInteger before = seals();
    // Three seconds of delay outlast the one second run below, so the panel is closed while its
    // request is still unanswered.
    server.mischief.Plan("__mine_reward_by_ticket", Practice::Trick::Delay(3));
    AskForMore();
    Loop::Run(1);
    panels.CloseAllSubPanel();
    EXPECT_EQ(seals(), before);
    ASSERT_TRUE(StepUntil([&] { return user.MineTicket()->Count() == 0; }));
    // The seals reach the player though the panel that asked is gone, and the late answer must not
    // bring it back.
    EXPECT_EQ(seals(), before + 2);
    Rest();
    EXPECT_FALSE(panels.IsOpen(MINE_DEFENCE_RESULT_PANEL));
}

TEST_F(MineScreens, BeyondTheFirstHundredAPlaceIsAShareOfTheOthers) {
    // Place 101 of 1100 is the first of the 1000 behind the top hundred, and 1 / 1000 is 0.1%.
    // Place 100 is still in the top hundred and gets no share. With 100 or 0 ranked there are no
    // others to divide by, so the label stays empty.
    const struct {
        int ranking, ranked;
        const char* share;
    } cases[] = {{100, 1100, ""}, {101, 1100, "Top 0.1%"}, {101, 100, ""}, {101, 0, ""}};
    for (const auto& [ranking, ranked, share] : cases) {
        user.MineDefencePreviousRanking = Line(ranking);
        Open(MineDefenseRankRewardInfoPanel::Opening{.ranked = ranked});
        EXPECT_EQ(Read("labelPercent"), share) << ranking << " of " << ranked;
    }
    user.MineDefencePreviousRanking = nullptr;
    Open(MineDefenseRankRewardInfoPanel::Opening());
    EXPECT_FALSE(panels.IsOpen(MINE_DEFENCE_RANK_REWARD_INFO_PANEL));
}

TEST_F(MineScreens, ACapsuleOrBoosterIsOfferedOnceForAVideoOrDiamonds) {
    using enum App::Enum::BUY_SLOT_TYPE;
    std::string chosen;
    const auto offer = [&](App::Enum::BUY_SLOT_TYPE type, int diamonds) {
        chosen.clear();
        user.Assets()[ASSET::DIAMOND]->SetCost(Text::Of(diamonds));
        Open(MineDefenseSlotItemBuyPanel::Opening{.type = type,
                                                  .booster = 201,
                                                  .title = "Title",
                                                  .text = "{0} m/s",
                                                  .icon = "icon_cave_booster_02",
                                                  .onVideo = [&] { chosen += "video "; },
                                                  .onDiamonds = [&] { chosen += "diamonds "; },
                                                  .onClosed = [&] { chosen += "nothing "; }});
    };
    // The amounts lie on both sides of each price: 10 diamonds buy a MINE_ITEM and 9 do not, 30
    // buy a CAVE_BOOSTER and 29 do not.
    const struct {
        App::Enum::BUY_SLOT_TYPE type;
        int diamonds;
        const char *button, *chosen;
    } cases[] = {{MINE_ITEM, 10, "buttonDia", "diamonds "}, {MINE_ITEM, 9, "buttonDia", ""},
                 {MINE_ITEM, 0, "buttonAds", "video "},     {CAVE_BOOSTER, 30, "buttonDia", "diamonds "},
                 {CAVE_BOOSTER, 29, "buttonDia", ""},       {CAVE_BOOSTER, 0, "buttonClose", "nothing "}};
    for (const auto& [type, diamonds, button, expected] : cases) {
        SCOPED_TRACE(Text::Format("{0} with {1}, {2}", type, diamonds, button));
        offer(type, diamonds);
        Tap(button);
        // The callbacks append to the text, so a second tap that still counted would leave
        // "diamonds diamonds ".
        Tap(button);
        EXPECT_EQ(chosen, expected);
        Loop::Run(0.6);
        // An answered offer closes the panel; with too few diamonds nothing is chosen and it stays
        // open.
        EXPECT_EQ(panels.IsOpen(MINE_DEFENCE_BUY_SLOT_ITEM_PANEL), chosen.empty());
    }
    offer(CAVE_BOOSTER, 100);
    // The {0} of the text is filled from the constants table, so the expected speed follows the
    // table.
    EXPECT_EQ(Read("labelDesc"), Text::Of(Table::Const("Cave_BoosterJetpack"), "n1") + " m/s");
}

}  // namespace
