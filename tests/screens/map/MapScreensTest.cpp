/*
 * Opens the screens around the map with a prepared player and reads back what their nodes show.
 * The fixture edits the practice server's player, loads the account into the user, opens panels by
 * id or by their opening data, and finds nodes by path. Some tests go through whole panels, such
 * as ticket sales, planned returns, chances and offline rewards. Others build single parts, such
 * as a hero card, a party row or a face of the strip, and call them directly. Most waits are fixed
 * runs of the loop, so the checks describe the state after the panels have had that time.
 */
#include <gmock/gmock.h>

#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "engine/content/Scenes.h"
#include "engine/content/Template.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/ScrollView.h"
#include "model/user/OffRewards.h"
#include "model/user/User.h"
#include "net/operations/Stages.h"
#include "screens/chances/CommonPercentInfoPanel.h"
#include "screens/party/CharacterListItem.h"
#include "screens/party/CharacterPartyListItem.h"
#include "screens/party/HeroFaces.h"
#include "screens/party/PartyList.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CGuildCandy.h"
#include "tables/texts/UIText.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using namespace App::Enum;
using enum UI_PANEL;
using Lines = std::vector<std::string>;

// A player with three heroes and 1,000 diamonds, and the game's own templates.
class MapScreens : public ServerTest {
protected:
    // The account already has hero 1001, so these two make three.
    MapScreens() {
        Prepare([](Practice::Player& player) {
            player.SetBalance(ASSET::DIAMOND, 1000);
            for (const int hero : {1002, 1012}) player.Grant(REWARD_TYPE::CHARACTER, 1, hero);
        });
    }

    // The edit has to come before Init, which loads the account into the user. Arrange alone
    // leaves the user as it was, and a test that calls it alone must update the user itself.
    void Prepare(std::function<void(Practice::Player&)> edit) {
        Arrange(std::move(edit));
        user.Init(account);
    }
    // Open subpanels are closed first, so that paths do not also find nodes of the previous one.
    void Open(UI_PANEL id, Args arguments = {}) {
        panels.CloseAllSubPanel();
        panels.ShowPanel(id, std::move(arguments));
        Loop::Run(0.6);
    }
    // The opening's type names its panel, and the opening itself travels as the sole argument. A
    // bare UI_PANEL still picks the function above, because a non-template wins an equal match.
    template <class Opening>
    void Open(Opening opening) {
        Open(Opening::PANEL, {std::move(opening)});
    }
    static void Click(const std::string& path) {
        NodePath(path).Single()->Send("OnClick");
        Settle();
        Loop::Run(1);
    }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    // Gives the texts of the shown labels in the order found. With none shown the result is empty,
    // which differs from a list of empty texts.
    static Lines Read(const std::string& path) {
        Lines texts;
        for (const Ref<Node>& node : NodePath(path).Shown()) texts.push_back(node->Get<Label>()->GetText());
        return texts;
    }
    // An empty slot counts as -1, so the result has one entry for each slot.
    static std::vector<int> Members(const PartyList& row) {
        std::vector<int> shown;
        for (const auto& slot : row.slots) shown.push_back(slot->CharacterIndex());
        return shown;
    }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::Data::User& user = Global::Data::User();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(MapScreens, EachKindOfTicketSellsUpToTheDaysLimit) {
    struct Case {
        REWARD_TYPE kind;
        Ref<App::Net::TicketBase> tickets;
        int limit, paid, refreshes;
    };
    // The numbers are the day's limit, the diamonds spent on reaching it, and how often onBought
    // runs. Ten dungeon tickets cost 640 together and call it ten times, while five mission resets
    // cost 300 and call it once.
    for (const Case& c : {Case{REWARD_TYPE::DUNGEON_TICKET, user.DungeonTicket(), 10, 640, 10},
                          Case{REWARD_TYPE::MAP_TICKET, user.MapTicket(), 5, 350, 5},
                          Case{REWARD_TYPE::MISSION_RESET_TICKET, user.MissionResetTicket(), 5, 300, 1},
                          Case{REWARD_TYPE::MINE_TICKET, user.MineTicket(), 3, 180, 1},
                          Case{REWARD_TYPE::MINE_REVIVAL, user.MineRevivalTicket(), 3, 180, 1},
                          Case{REWARD_TYPE::CAVE_TICKET, user.CaveTicket(), 3, 180, 1}}) {
        SCOPED_TRACE(EnumName(c.kind));
        Arrange([](Practice::Player& player) { player.SetBalance(ASSET::DIAMOND, 1000); });
        // The balance is restored on the server above and in the user here, as Init does not run
        // again. Otherwise the second kind would start with the 360 diamonds that the dungeon
        // tickets left.
        user.Assets()[ASSET::DIAMOND]->SetCost("1000");
        const int before = c.tickets->Count();
        int refreshes = 0;
        Open(App::UI::TicketsOpening{.kind = c.kind, .onBought = [&] { ++refreshes; }});
        // Clicks once more than the limit allows, so eleven times for ten tickets. The extra click
        // must change neither the tickets nor the diamonds.
        for (int i = 0; i <= c.limit; ++i) Click("buttonBuy");

        EXPECT_EQ(c.tickets->Count(), before + c.limit);
        EXPECT_EQ(user.Assets()[ASSET::DIAMOND]->Value(), 1000 - c.paid);
        EXPECT_EQ(refreshes, c.refreshes);
        EXPECT_TRUE(Shows("buttonBuyDisabledObj"));
    }
    // Asked directly, the server too reports that a limit is reached.
    EXPECT_TRUE(Ask<App::Net::PlanetFuelBuy>()->maximumBuyLimit);
}

// One reserved return and its expected end. The target 0 stands for no chosen map, map is the one
// that must be entered, and flies tells whether the start lies beyond stage 1.
struct Plan {
    const char* what;
    int target, partyLv, fuel, map;
    bool flies;
};

class PlannedReturn : public MapScreens, public testing::WithParamInterface<Plan> {};

// Map 2 is entered from its first stage just when it is the target, the party level is 9 and there
// is fuel. If one of these is lacking, map 1 is entered at a later stage instead.
TEST_P(PlannedReturn, EntersItsMapAtOnceOrElseTheStorysRoad) {
    const Plan& plan = GetParam();
    Prepare([&](Practice::Player& player) {
        Json::DecodeInto(Text::Format(R"({{"partyLv": {0}, "reborn": {{"count": 10}}, "mapTicket": {{"_c": {1}}},
                                          "maxLv": 300}})",
                                      plan.partyLv, plan.fuel),
                         *player.account);
        player.account->mapTicket->_g = Global::Utils().Secs();
        player.SetBalance(ASSET::DRAGON_FOOD_1, 100);
    });
    user.SetReturnReservation(200, plan.target, false);
    // Set alike for all plans, so that level, fuel and target alone make the difference.
    user.SetDragonInScheduledReturnInfo(true);
    panels.ShowPanel(MAP_SELECTION_PANEL);
    // Nothing is clicked: the panel has to choose the map by itself.
    StepUntil([&] { return user.MapIdSelected > 0; });
    EXPECT_EQ(user.MapIdSelected, plan.map);
    EXPECT_EQ(user.MapStartStage > 1, plan.flies);
    // The reservation is used up even when its map could not be entered.
    EXPECT_FALSE(user.GetReturnReservation().isReturnReservation);
}

// A test's name may hold no spaces, so "without fuel" becomes "withoutfuel". The names must also
// stay different from each other.
INSTANTIATE_TEST_SUITE_P(MapScreens, PlannedReturn,
                         testing::Values(Plan{"open", 2, 9, 1, 2, false}, Plan{"closed", 2, 1, 1, 1, true},
                                         Plan{"without fuel", 2, 9, 0, 1, true}, Plan{"none", 0, 9, 1, 1, true}),
                         [](const auto& plan) { return Text::Replace(plan.param.what, " ", ""); });

TEST_F(MapScreens, InstantClearNamesTheFirstThingThatIsMissing) {
    struct Case {
        int tickets, returns, best;
        const char* why;
        int needed = 0;
    };
    // The order of the checks is tickets, returns, best stage. The first case lacks all three and
    // names the ticket; the second has a ticket but two returns of three; the third is one stage
    // short of 75; the last lacks nothing.
    for (const Case& c : {Case{0, 0, 0, "UI_ETC_304"}, Case{1, 2, 900, "UI_InstantClear_ReqRebornCnt", 3},
                          Case{1, 3, 74, "UI_InstantClear_ReqOfflineMax", 75}, Case{1, 3, 75, ""}}) {
        Json::DecodeInto(Text::Format(R"({{"partyLv": 9, "reborn": {{"count": 10}}, "maps": [
            {{"mapID": 4, "maxLv": {0}, "reborn": {{"count": {1}}}}}]}})",
                                      c.best, c.returns),
                         *user.data);
        // Each case opens the screen with a ticket and takes on its own count after the map was
        // chosen, so the refresh has to notice the change.
        user.MapTicket()->_c = 1;
        user.MapTicket()->_g = Global::Utils().Secs();
        Open(MAP_SELECTION_PANEL);
        panels.GetPanel(MAP_SELECTION_PANEL)->FindBelow("mapSelectionGroup")->SetActive(true);
        Click("MapButton4");
        user.MapTicket()->_c = c.tickets;
        // Two refreshes without a step between them must still leave a single list. Hero 1014
        // would otherwise be found twice below.
        panels.As<App::Data::MapTicketScreen>(MAP_SELECTION_PANEL)->MapSelectionRefresh(true);
        panels.As<App::Data::MapTicketScreen>(MAP_SELECTION_PANEL)->MapSelectionRefresh(true);
        Loop::Run(1);

        const Ref<Node> why = panels.GetPanel(MAP_SELECTION_PANEL)->FindBelow("objWhy");
        // With nothing missing the label must be empty. Otherwise the needed number fills the
        // text's placeholder, such as 3 returns.
        EXPECT_EQ(why->GetBelow<Label>()->GetText(), *c.why ? Text::Format(Util::UIText(c.why), c.needed) : "");
        EXPECT_EQ(NodePath("characterPartyItemGrid/1014").Shown().size(), 1u) << "two lists were built at once";
        panels.End(MAP_SELECTION_PANEL);
    }
}

TEST_F(MapScreens, ChancesOfInnerBoxesSequencesAndAttendance) {
    TestTables::UseWorld(
        {{"ArmsShop", R"([{"Index": 1, "BoxID": 1}])"},
         {"Arms",
          R"([{"ID": 1, "Name": "A", "Type": 1, "RealGrade": 3}, {"ID": 2, "Name": "B", "Type": 1, "RealGrade": 3},
                      {"ID": 3, "Name": "C", "Type": 2, "RealGrade": 3}])"},
         {"ArmsBox", R"([
            {"EventID": 1, "BoxID": 1, "BoxLv": 1, "EventType": 3, "Ratio": 500, "Rarity": 5},
            {"EventID": 2, "BoxID": 1, "BoxLv": 1, "EventType": 3, "Ratio": 300, "Rarity": 4},
            {"EventID": 3, "BoxID": 1, "BoxLv": 1, "EventType": 3, "Ratio": 200, "Rarity": 2},
            {"EventID": 4, "BoxID": 1, "BoxLv": 1, "EventType": 99, "Ratio": 1000, "Rarity": 2, "ClassType": [1]},
            {"EventID": 5, "BoxID": 2, "BoxLv": 1, "EventType": 2, "Ratio": 300, "Rarity": 3},
            {"EventID": 6, "BoxID": 2, "BoxLv": 1, "EventType": 1, "Ratio": 10000, "RewardCountMin": 1,
             "RewardCountMax": 4}])"}});
    using enum CommonPercentInfoPanel::RATE_INFO_TYPE;
    using Opening = CommonPercentInfoPanel::Opening;

    Open(Opening{.type = SEQUENTIAL_PROBABILITY, .shopItem = 1});
    // The ratios count in ten-thousandths: 500 gives 5.00% and 300 gives 3.00%. The last step
    // shows what remains, 100 - 5 - 3 = 92, and not the 2.00% of its own ratio of 200.
    EXPECT_EQ(Read("labelAllRate"), (Lines{"3.00%", "5.00%", "3.00%", "92.00%"}));
    const auto list = NodePath("mPanel").Single()->Get<ScrollView>();
    // Leaves the list scrolled away and reopens the panel. The same list must then glide back: it
    // is still moving after the 0.6 seconds in Open and rests at 0 a second later.
    list->MoveBy({0, 200});
    Open(Opening{.shopItem = 1});
    EXPECT_TRUE(list->IsMoving());
    Loop::Run(1);
    EXPECT_NEAR(list->Panel()->ClipOffset().y, 0, 0.01);
    EXPECT_EQ(Read("labelAllRate"), Lines{"3.00%"});
    EXPECT_EQ(Read("WeaponLine/labelName"), (Lines{"A", "B"}));
    // A and B share the 3.00% evenly. C has the same grade but type 2, and gets no rate.
    EXPECT_EQ(Read("labelRate"), (Lines{"1.50%", "1.50%"}));
    // One to four pieces are equally likely, so each count has a chance of 25.00%.
    EXPECT_TRUE(Read("labelEachRateCount").at(0).find("25.00%") != std::string::npos);
    // No shop row has this index, and the panel must open without any names.
    Open(Opening{.shopItem = 77});
    EXPECT_FALSE(Shows("labelName"));

    const auto attend = Make<App::Net::EventJoin::Attend>();
    attend->group = attend->dayNum = 1;
    Open(Opening{.type = ATTEND, .attend = attend});
    EXPECT_EQ(Read("rateLabels2"), (Lines{"40%", "28%", "17%", "10%", "5%"}));
    attend->dayNum = 99;
    Open(Opening{.type = ATTEND, .attend = attend});
    // A day without data still shows its five labels, but with empty texts.
    EXPECT_EQ(Read("rateLabels2"), Lines(5));
}

TEST_F(MapScreens, ACardFromThePoolShowsOnlyTheTagsOfItsMode) {
    // The only raid row names hero 1002, which bars that hero in the first check below.
    TestTables::UseWorld({{"Guild_Raid", R"([{"Index": 1, "Speech2": "1002"}])"}});
    const auto layer = Node::Create("Editor", panels.UIRoot())->Add<DrawPanel>();
    const auto card = Instantiate(CharacterPartyListItem::TEMPLATE, layer->GetNode())->Get<CharacterPartyListItem>();
    int added = 0;
    card->isSelectItem = [](int) { return false; };
    card->AddPartyList = [&](int idx) { added = idx; };

    // The same card is set up anew for mode after mode, so every later check also proves that the
    // tags of the mode before are gone. A barred hero's button must not reach AddPartyList, hence
    // the 0.
    card->InitRaid(1002, *layer, 1, 1);
    card->ClickInPartyBtn();
    EXPECT_EQ(added, 0);
    EXPECT_TRUE(Shows("banDungeonGroup"));
    EXPECT_EQ(Read("labelTeamTag"), Lines{Util::UIText("UI_RAID_38")});

    card->InitCave(1001, *layer, false, 1234.5f, true);
    card->ClickInPartyBtn();
    EXPECT_EQ(added, 1001);
    EXPECT_FALSE(Shows("teamTagGroup") || Shows("banDungeonGroup"));
    EXPECT_EQ(Read("labelMissionPower"), Lines{"1,234.5 m/s"});

    card->InitMission(1003, *layer, 12, true);  // not owned
    EXPECT_TRUE(Shows("lockedGroup") && Shows("banDungeonGroup"));
    EXPECT_EQ(Read("labelMissionPower"), Lines{"12"});
    // The hero is still one the player does not own, and yet the mine shows neither the ban nor a
    // power, even once the card is marked as used.
    card->InitMine(1003, *layer, 0);
    card->SetUsed(true);
    EXPECT_FALSE(Shows("banDungeonGroup") || Shows("missionPowerGroup"));
}

TEST_F(MapScreens, ARowIsPackedOrPositional) {
    // Passes the focus straight on to the row, so that the row can be tested without a real party
    // screen.
    struct Editor : Component, PartyFocusOwner {
        void SetFocus(int slotIndex) override { row->SetFocus(slotIndex); }
        Ref<PartyList> row;
    };
    const Ref<Node> node = Node::Create("Editor", panels.UIRoot());
    // The right side of an assignment is evaluated first, so the PartyList is added to the node
    // before the Editor.
    const auto row = node->Add<Editor>()->row = node->Add<PartyList>();
    for (int i = 0; i < 3; ++i)
        row->slots.push_back(Instantiate("UI/Character/PartySlotFocus", node)->Get<PartyListSlot>());

    // A packed row drops the 0 and hero 1003, whom the player does not own, and moves the others
    // up: 1002, 1001 and an empty slot.
    row->Init(
        {1003, 1002, 0, 1001}, false, [](int) { return false; }, nullptr, 0, false);
    EXPECT_EQ(Members(*row), (std::vector{1002, 1001, -1}));
    EXPECT_TRUE(NodePath("characterImage").Shown().at(0)->Get<Sprite>()->GetPicture());
    // With the last flag set the row is positional, so the 0 keeps the first slot empty and 1012
    // stays in the second.
    row->Refresh({0, 1012}, false, true);
    EXPECT_EQ(Members(*row), (std::vector{-1, 1012, -1}));
    row->slots[0]->OnClickSlot();
    EXPECT_TRUE(Shows("focusedObj"));
    // Clicking a filled slot empties it. No callback for removals was given to Init, and the click
    // must cope with that.
    row->slots[1]->OnClickSlot();
    EXPECT_EQ(Members(*row), (std::vector{-1, -1, -1}));
}

TEST_F(MapScreens, TheHelpersSlotStaysAndASortedRowEndsWithTheFrontMost) {
    // Both heroes have to be owned, or the row would drop them as it dropped 1003 in the test
    // before.
    Prepare([](Practice::Player& player) {
        for (const int hero : {1003, 1006}) player.Grant(REWARD_TYPE::CHARACTER, 1, hero);
    });
    const Ref<Node> node = Node::Create("Editor", panels.UIRoot());
    const auto row = node->Add<PartyList>();
    for (int i = 0; i < 4; ++i) row->slots.push_back(Instantiate("UI/Character/PartySlot", node)->Get<PartyListSlot>());
    // Has to be set before Init, which then puts the helper 3001 here without being given that
    // hero.
    row->slots.back()->isHelperFixed = true;

    std::vector<int> removed;
    row->Init(
        {1006, 1003, 1001}, true, [](int) { return false; }, [&](int idx) { removed.push_back(idx); }, 0, false);
    // Sorting moves 1006 from the first place to the last one before the helper.
    EXPECT_EQ(Members(*row), (std::vector{1003, 1001, 1006, 3001}));
    // The helper's slot ignores its click, so 1003 from the first slot is the only removal
    // reported.
    for (const int slot : {3, 0}) row->slots[slot]->OnClickSlot();
    EXPECT_EQ(removed, std::vector{1003});

    row->Refresh({1001, 1002, 1003, 1006}, false, false);
    // Unsorted, the heroes keep the order given. The fourth, 1006, finds no room, because the
    // helper's slot is not free for it.
    EXPECT_EQ(Members(*row), (std::vector{1001, 1002, 1003, 3001}));
    row->SetEmptyList();
    EXPECT_EQ(Members(*row), (std::vector{-1, -1, -1, 3001}));
    EXPECT_EQ(NodePath("characterImage").Single()->Get<Sprite>()->SpriteName(), "L_" + HeroFaces::IconOf(3001));
}

TEST_F(MapScreens, TheOfflineRewardSumsItsBoxesByTypeAndConfirmingLeadsOn) {
    TestTables::UseWorld({{"ArmsBox", R"([{"EventID": 1, "BoxID": 1, "BoxLv": 1, "EventType": 1, "BoxType": 100},
                                          {"EventID": 2, "BoxID": 2, "BoxLv": 1, "EventType": 1, "BoxType": 100},
                                          {"EventID": 3, "BoxID": 3, "BoxLv": 1, "EventType": 1, "BoxType": 300}])"}});
    // This is the shared object that the panel reads, so it is filled before the panel opens.
    App::Net::OffRewards& rewards = Global::Data::OffRewards();
    Json::DecodeInto(Text::Format(R"({{"golds": "120", "stage": 7, "stageNo": 30, "doubleJump": 25, "doubleCost": 1000,
        "box": {{"1": 2, "2": 3, "3": 1, "99": 5}}, "candy": {{"{0}": 1234}}}})",
                                  Table::Reader().GuildCandy.Keys().at(1)),
                     rewards);
    Open(OFFLINE_REWARD_PANEL);
    // Boxes 1 and 2 are both of type 100, which makes 2 + 3 = 5. Box 3 stands alone with 1, and
    // the five of box 99 are left out, since the table does not know it.
    EXPECT_THAT(Read("labelBoxes"), testing::ElementsAre("+5", "+1"));
    EXPECT_THAT(Read("labelCandies"), testing::ElementsAre("1,234"));
    // The run began at 30 - 7 = 23, and the jump doubles the gold from 120 to 240.
    const std::pair<const char*, const char*> labels[] = {
        {"LBStartStage1", "23"}, {"LBStage", "30"}, {"LBGold", "120"}, {"LBJumpGold", "240"}};
    for (const auto& [label, text] : labels) EXPECT_EQ(Read(label), Lines{text}) << label;
    EXPECT_TRUE(Shows("offLimitTexts"));
    EXPECT_TRUE(Shows("buttonBonus/on")) << "the exact price is enough";

    // With the jump at 50, stage 40 still lies before it and is shown, while stage 60 is past it
    // and hides the label. One step of the loop must be enough, without reopening the panel.
    rewards.doubleJump = 50;
    for (const int stage : {40, 60}) {  // the party fights on
        user.SetStage(stage);
        Loop::Step();
        EXPECT_EQ(Read("LBStartStage2"), stage < 50 ? Lines{"40"} : Lines{});
    }

    // Lowered first, so that the check at the end proves that confirming raises it.
    Global::Info().IsPeriodPackageAlarm = false;
    Click("buttonConfirm");
    Loop::Run(0.2);
    EXPECT_TRUE(rewards.box.IsEmpty());
    EXPECT_TRUE(Global::Info().IsPeriodPackageAlarm);
}

TEST_F(MapScreens, AFaceOfTheStripShowsPartyGradeAndSale) {
    const auto entry = Instantiate("UI/Character/CharSelectIcon_L_odd", panels.UIRoot())->Get<CharacterListItem>();
    // Sets up the same entry for another hero and reads three marks: in the party, level shown, on
    // sale.
    const auto marks = [&](int hero) {
        entry->Init(Table::Reader().Character[hero]);
        return std::array{Shows("partyGroup"), Shows("levelBackGroup"), Shows("alarmGroup")};
    };
    // Leaves 1002 owned but out of the party, so that the two marks can differ.
    user.DelPartyUnit(1002);
    EXPECT_EQ(marks(1001), (std::array{true, true, false}));
    EXPECT_EQ(marks(1002), (std::array{false, true, false}));
    EXPECT_EQ(marks(1010), (std::array{false, false, false}));
    // Hero 1010 is not owned. Enough returns and a high enough stage turn on the alarm for it.
    user.ScenarioReborn()->count = user.data->maxLv = 9999;
    EXPECT_EQ(marks(1010), (std::array{false, false, true}));

    int chosen = 0;
    entry->SetSelectAction([&](int idx) { chosen = idx; });
    // The action was set before this call and has to survive it. A box entry then reports BOX in
    // place of a hero's number.
    entry->InitBox();
    entry->GetNode()->Send("OnClick");
    EXPECT_EQ(chosen, CharacterListItem::BOX);
}

}  // namespace
