/*
 * Checks the quick clearing of maps against rows read from tables of cases. Three tests call the
 * calculations directly, for karma, boxes and the listing of rewards. The last one drives the
 * whole screen: it sets the user's data, moves the slider, reads the labels and compares the karma
 * sent to the server. Each row installs its own tables or user data before the code under test
 * runs.
 */
#include "screens/map/InstantClear.h"

#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Slider.h"
#include "model/user/User.h"
#include "screens/map/MapCleanUpPanel.h"
#include "screens/rewards/RewardTotals.h"
#include "tests/support/Cases.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using App::Enum::UI_PANEL;
using App::Net::RewardItem;
using App::Net::RewardList;
using Cases::Case;

// The second and third numbers trade places: an entry [1,5,7] becomes RewardItem(1, 7, 5). An
// entry needs at least three numbers, as the indexing is unchecked.
RewardList ListOf(const std::string& cell) {
    std::vector<std::vector<int>> entries;
    Json::DecodeInto(cell, entries);
    RewardList list;
    for (const auto& entry : entries) list.push_back(Make<RewardItem>(entry[0], entry[2], entry[1]));
    return list;
}

class QuickTrips : public ServerTest {
protected:
    QuickTrips() {
        account->characters[1001]->passive.Add(1, Make<App::Net::Skill>(1, 1));
        user.Init(account);
    }

    // With that bonus on the karma of returns, and nothing else that adds to it.
    static void UseTables(const Case& c) {
        // The cell is pasted in as JSON, so 50 gives "Parameter":[50].
        const std::string bonus = R"({"ID":1,"Type":14,"Target":2,"Parameter":[)" + c["karma_stat"] + "]}";
        Cases::UseTables({"MapData", "MapReward2"}, "{\"ArmsPassive\":[],\"Passive\":[" + bonus + "]}", c["consts"]);
    }
    static Ref<Label> Text(const std::string& name) { return NodePath(name).Single()->Get<Label>(); }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(QuickTrips, TheKarmaOfAReturn) {
    for (const Case& c : Cases::Read("return-karma.tsv")) {
        SCOPED_TRACE(c["case"]);
        UseTables(c);
        // The map comes before the stage here, while GetBox below takes the stage first. Both are
        // plain numbers, so the compiler would not notice a swap.
        const BigInteger karma = InstantClear::RebornReward(c.Int("map"), c.Int("stage"), c.Int("doubled") == 1);
        EXPECT_EQ(karma.ToNet(), c["karma"]);
        EXPECT_EQ(karma.ToDisplay(false, true), c["label"]);
    }
}

TEST_F(QuickTrips, TheBoxesOnTheWay) {
    for (const Case& c : Cases::Read("boxes-on-the-way.tsv")) {
        SCOPED_TRACE(c["case"]);
        // An empty cell must not be wrapped, since an object with a key and no value is not valid
        // JSON.
        Cases::UseTables({"MapReward2"}, c["reward_rows"].empty() ? "" : "{\"MapReward2\":" + c["reward_rows"] + "}");
        EXPECT_EQ(InstantClear::GetBox(c.Int("stage"), c.Int("map")), c.Int("boxes"));
    }
}

TEST_F(QuickTrips, WhatCameOutOfTheBoxesIsListedInOrder) {
    for (const Case& c : Cases::Read("clear-rewards.tsv")) {
        SCOPED_TRACE(c["case"]);
        Cases::UseTables({"Arms", "Costume"}, c["arms_rows"].empty() ? "" : "{\"Arms\":" + c["arms_rows"] + "}");
        std::string listed;
        for (const auto& reward : InstantClear::Listed(ListOf(c["rewards"])))
            listed +=
                Text::Format("{0}[{1},{2},{3}]", listed.empty() ? "" : ",", reward->type, reward->value, reward->count);
        // Two rewards read like [[1,2,3],[4,5,6]], and an empty list reads [].
        EXPECT_EQ("[" + listed + "]", c["listed"]);
    }
}

TEST_F(QuickTrips, TheScreenShowsAndAsksForWhatTheTicketsBring) {
    for (const Case& c : Cases::Read("instant-clear.tsv")) {
        SCOPED_TRACE(c["case"]);
        UseTables(c);
        // The leading colons are needed because the fixture's own Text function hides the
        // namespace of that name. Doubled braces come out as single ones.
        Json::DecodeInto(::Text::Format(R"({{"maps": [{{"mapID": 4, "maxLv": {0}, "reborn": {{"count": 5}}}}]}})",
                                        c.Int("best_stage")),
                         *user.data);
        user.MapTicket()->_c = c.Int("tickets_held");
        user.MapTicket()->_g = Global::Utils().Secs();
        panels.ShowPanel(MapCleanUpPanel::Opening{{1001}});
        Loop::Run(0.5);
        // No loop runs between this and the checks, so the labels must follow the slider at once.
        NodePath("sliderTicket").Single()->Get<Slider>()->SetValue(ParseFloat(c["slider"]));
        EXPECT_EQ(Text("labelGetTicket")->GetText(), c["tickets"]);
        EXPECT_EQ(Text("labelGetStage")->GetText(), c["stage"]);
        EXPECT_EQ(Text("labelGetKarma")->GetText(), c["karma_label"]);
        EXPECT_EQ(Text("labelGetBox")->GetText(), c["box_label"]);

        // Clears what opening the screen and earlier rows have sent, so that sent[0] below belongs
        // to this click.
        server.journal.Clear();
        NodePath("buttonGo").Single()->Send("OnClick");
        Settle();
        const auto sent = server.journal.Arrived("_map_game_reborn_immediately");
        // A row that expects no request at all says 0.
        EXPECT_EQ(sent.empty() ? "0" : sent[0].Field("reward"), c["karma_sent"]);
        panels.CloseAllSubPanel();
    }
}

}  // namespace
