/*
 * Drives the main screen under a clock, tables and constants of the test's own, and reads the
 * outcome from its labels, bars and nodes. Open starts the battle, shows the panel and keeps it in
 * main, so constants, tables and the player's edit are put in place before it. What depends on
 * time is then reached by running the loop or the clock, and what depends on the server by another
 * begin report.
 */
#include "battle/kinds/Helper.h"
#include "battle/kinds/Shaman.h"
#include "core/enums/HELPER.h"
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Grid.h"
#include "net/connection/RunningEvents.h"
#include "screens/main/MainPanel.h"
#include "screens/main/cards/HelperItem.h"
#include "screens/main/cards/PCItem.h"
#include "screens/main/groups/MainPanelStageInfoGroup.h"
#include "tables/rows/CPassive.h"
#include "tables/texts/UIText.h"
#include "tests/support/StageTest.h"
#include "ui/views/Data.h"

using App::Enum::UI_PANEL;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// What the main screen shows only at some hour, under some event or for some party; the tables are the test's own.
class MainScreenMoments : public StageTest {
protected:
    void Open(Edit edit = [](auto&) {}) {
        // The last access is the present moment, so the first begin reply does not count as a new
        // day.
        Global::Info().LastAccess = LocalTime::FromSeconds(START);
        Start(1, 100, edit);
        Global::UI::Data().SetSortedPC();
        panels.ShowPanel(UI_PANEL::MAIN_PANEL);
        Global::Manager::UI().SetMode();
        main = panels.GetActiveBasePanel(UI_PANEL::MAIN_PANEL).As<MainPanel>();
        Settle();
    }
    template <class Kind>
    Ref<Kind> Card(int idx) {
        // The grid's children are named by the number of the character, and the helper has one
        // under his own.
        return main->charInfoBtnGrp->GetNode()->FindChild(std::to_string(idx))->Get<Kind>();
    }
    void ReportBegin() {
        mode->SendBegin(StageMode::BY_LOAD, nullptr);
        Settle();
    }

    Ref<MainPanel> main;
};

TEST_F(MainScreenMoments, TheStageHasItsNightFormBetweenTheTwoHours) {
    consts["AntiMacro_Begin"] = 13;
    consts["AntiMacro_End"] = 15;
    Open();
    const auto& ribbon = *main->stageInfoGroup;
    // The samples lie an hour apart, in the hours of 12, 13, 14 and 15: the first bound belongs to
    // the night, the second does not.
    for (const bool night : {false, true, true, false}) {
        main->SetStageInfo(7, false);
        EXPECT_EQ(ribbon.antiMacroSet->IsActive(), night);
        EXPECT_EQ(ribbon.labelCurrentStage->GetNode()->IsActive(), !night);
        EXPECT_EQ((night ? ribbon.labelCurrentStage2 : ribbon.labelCurrentStage)->GetText(), "7");
        Time::PassRealTime(3600);
    }
}

TEST_F(MainScreenMoments, TheFirstBeginReplyOfANewDayFetchesItsQuests) {
    Open();
    ReportBegin();
    EXPECT_THAT(Sent("_daily_quest_list"), IsEmpty());
    user.Sleep()->useTime = 60;
    // 86400 seconds are one day, so the next reply is the first of a new day. The one after it
    // must find that day already begun, hence one request for two reports.
    Global::Info().LastAccess = LocalTime::FromSeconds(START - 86400);
    ReportBegin();
    ReportBegin();
    EXPECT_EQ(Sent("_daily_quest_list").size(), 1u);
    EXPECT_EQ(user.Sleep()->useTime, 0);
}

TEST_F(MainScreenMoments, TheWebEventsButtonFollowsItWithEachBeginReply) {
    tables["Event"] = R"([{Index: 1, TypeID: 14, ShopMessage: "fair"}])";
    Open();
    const auto event = Make<App::Net::EventItem>();
    Json::DecodeInto(R"({"idx": 1, "category": 3, "value": 1})", *event);
    Global::Events()->Add(event->idx, event);
    for (const bool runs : {true, false}) {
        EXPECT_EQ(main->webPanelBtn->IsActive(), !runs);
        // An hour ahead the event still runs, a second ago it is over; the button is read after
        // the reply that follows.
        event->end = START + (runs ? 3600 : -1);
        ReportBegin();
        EXPECT_EQ(main->webPanelBtn->IsActive(), runs);
    }
}

TEST_F(MainScreenMoments, TheHoldAllSwitchLevelsEverybodyUntilItIsOff) {
    Open([](Practice::Player& player) { player.SetBalance(ASSET::GOLD, 1'000'000); });
    for (const bool on : {true, false}) {
        main->allCharLvlUp = on;
        Loop::Run(0.95);
        // The second round finds the same level 5 as the first: no job runs on once the switch is
        // off.
        EXPECT_EQ(Hero()->Level(), 5);
        EXPECT_EQ(mode->Helper()->Data()->Level(), 5);
    }
}

TEST_F(MainScreenMoments, TheShamansCardShowsHisSouls) {
    consts["Soul_GetRate_Default"] = consts["Soul_GetRate_Max"] = 1;
    Open([](Practice::Player& player) {
        player.Grant(App::Enum::REWARD_TYPE::CHARACTER, 1, 1008);
        player.account->slots = {HERO, 1008};
    });
    const auto shaman = mode->GetUnit(1008).As<App::Unit::Shaman>();
    // Without a first soul the comparison below would also hold for an empty bar, 0 against 0.
    ASSERT_TRUE(StepUntil([&] { return Card<PCItem>(1008)->skillProgressBar->Fill() > 0; }, 60));
    EXPECT_FLOAT_EQ(Card<PCItem>(1008)->skillProgressBar->Fill(), shaman->Gauge() / consts["Soul_Capacity"]);
    EXPECT_TRUE(Card<PCItem>(1008)->skillProgressBar->GetNode()->IsActiveInHierarchy());
    EXPECT_FALSE(Card<PCItem>(HERO)->skillProgressBar->GetNode()->IsActiveInHierarchy());
}

TEST_F(MainScreenMoments, ASlowHelperAsksOnlyABeginnerToLevelHim) {
    consts["Penguin_Notify"] = 2;
    Open();
    const auto card = Card<HelperItem>(+App::Enum::HELPER::CHAR_INDEX);
    const auto says = [&] { return card->tipObject->IsActive() ? card->tipLable->GetText() : ""; };
    Lines said;
    // Samples at 0.5, 2.5, 4.5, 6.5 and 8.5 seconds, each well away from a change, as the texts
    // change every two.
    for (Loop::Run(0.5); said.size() < 5; Loop::Run(2)) said.push_back(says());
    const std::string first = Util::UIText("UI_ETC_232"), second = Util::UIText("UI_ETC_233");
    EXPECT_THAT(said, ElementsAre("", first, second, "", first));

    user.data->partyLv = 3;
    // The loop has run on to 10.5 seconds, when the second text would be due, so this silence
    // comes from the party's level.
    Loop::Step();
    EXPECT_EQ(says(), "");
}

TEST_F(MainScreenMoments, ABoosterOrALuckyCoinExplainsItself) {
    consts["Cave_BoosterJetpack"] = 1.5f;
    Open();
    const auto icon = Instantiate("UI/Common/BuffSet", main->GetNode())->Get<UIBuffSet>();
    const auto explanation = [&] {
        icon->OnClickButton();
        Loop::Step();
        EXPECT_TRUE(icon->speechBubbleObj->IsActive());
        EXPECT_TRUE(icon->iconLuckyCoinBuff->GetPicture());
        return icon->labelSpeechBubble->GetText();
    };
    const std::string boots = "1.5 m/s faster, hardly any bouncing.";
    // The third argument decides the prefix: the whole party, none for 0, or the name of one hero.
    icon->SetBoosterData(0, 201, UIBuffSet::WHOLE_PARTY, true);
    EXPECT_EQ(explanation(), "[" + Util::UIText("UI_Cave_LuckyCoin_All") + "] " + boots);
    icon->SetBoosterData(0, 201, 0, false);
    EXPECT_EQ(explanation(), boots);
    icon->SetBoosterData(0, 201, HERO, false);
    EXPECT_EQ(explanation(), "[" + Hero()->Desc->Name + "] " + boots);

    icon->SetLuckyCoinData(0, Table::Reader().Passive.Values().at(0).ID(), true);
    // The text depends on a table row, so only its form is checked.
    EXPECT_THAT(explanation(), testing::MatchesRegex(R"(\+[A-Z].* .*[0-9].*)"));
}

}  // namespace
