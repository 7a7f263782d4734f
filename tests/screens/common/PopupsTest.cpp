/*
 * Opens messages, questions, toasts, notices and the return popup through the panel manager,
 * answers them by touch, back key or waiting, and checks what is open, what it says and which
 * actions ran. Timing carries much of the meaning: two touches without a rest between them meet a
 * popup that is still closing, while a rest lets it finish and the next in line appear. Some tests
 * also look at the server's journal to see that a request went out once, or not at all.
 */
#include "battle/managers/Battle.h"
#include "battle/mode/Field.h"
#include "core/Global.h"
#include "core/links/Popups.h"
#include "engine/draw/Display.h"
#include "engine/draw/Screen.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/Returns.h"
#include "platform/sdk/IAPRecords.h"
#include "screens/common/AlertPanel.h"
#include "screens/common/InfoPopupPanel.h"
#include "screens/returns/AutoPreventionPopupPanel.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CEvent.h"
#include "tables/texts/UIText.h"
#include "tests/screens/common/PanelTest.h"
#include "ui/panels/links/CommonScreens.h"

namespace {

using App::Enum::SYSTEMPOPUP_TYPE;
using App::UI::CONFIRM_TYPE, App::UI::QuestionOpening;
using Core::MessageOpening, Core::ToastOpening;

class Popups : public PanelTest {
protected:
    // Each of the three ways to answer notes a word of its own, so the notes tell which action ran
    // and how often.
    void Ask() {
        panels.ShowPanel(
            QuestionOpening{.text = "Sure?", .yes = Note("yes"), .no = Note("no"), .close = Note("close")});
        Rest();
    }
    void Announce(int event) { panels.SystemPopupEvt(SYSTEMPOPUP_TYPE::EVENTNOTICE, event); }
    static std::string NoticeOf(int event) { return Table::Reader().Event[event].IngameNotify(); }
    int Sent(const std::string& api) {
        Settle();
        return static_cast<int>(server.journal.Arrived(api).size());
    }

    // Comes from the game's tables, so the waits below follow a change of the value there.
    const float lifeTime = Table::Const("Event_Notify_LifeTime");
};

TEST_F(Popups, TwoStandAtOnceAndTheNewerTakesTheTouch) {
    panels.ShowPanel(APPLICATION_QUIT, {MessageOpening{.text = "Good night"}});
    panels.ShowMessage("Hello", Note("hello"));
    Rest();
    // Both popups have a button of this name, and index 1 is the newer one's. The point is worked
    // out once, because that button is gone by the second touch.
    const Vec2 button = *Touch::ToScreen(*NodePath("GOAlertBtn").Shown().at(1), {});
    TouchAt(button);
    Rest();
    EXPECT_EQ(notes, Lines{"hello"});
    EXPECT_FALSE(Loop::IsQuitting());
    // The same spot now reaches the older popup, whose button quits.
    TouchAt(button);
    Rest();
    EXPECT_TRUE(Loop::IsQuitting());
}

TEST_F(Popups, GrowWithAHighWindowUpToItsWidth) {
    struct Case {
        int width, height;
        float growth;
    };
    panels.ShowMessage("Hello");
    // Growth is 16:9 divided by the window's own ratio and never below 1: 960 x 720 gives 1.778 /
    // 1.333 = 1.333. For 720 x 1280 that would be 3.16, but the width holds it at 1.893. The third
    // row comes after a grown one, so the scale must also find its way back to 1.
    for (const auto& [width, height, growth] :
         {Case{1600, 720, 1}, Case{960, 720, 1.333f}, Case{1280, 720, 1}, Case{720, 1280, 1.893f}}) {
        Screen::SetSize(width, height);
        Rest();
        const Ref<Node> root = panels.GetActiveBasePanel(POPUP_PANEL)->GetNode();
        EXPECT_NEAR(root->LocalScale().x, growth, 0.001f) << width << " x " << height;
        // Holds for the capped row too, so the root's own height has to make up for what the scale
        // may not give.
        EXPECT_NEAR(root->size.y * root->LocalScale().y, Screen::Units().y, 4.5f) << width << " x " << height;
    }
    Tap("GOAlertBtn");
    Rest();
    EXPECT_FALSE(panels.IsOpen(POPUP_PANEL));
}

TEST_F(Popups, MessagesOfOneIdWaitTheirTurn) {
    // "three" is asked for only when "one" is answered. By then "two" is already waiting, so
    // "three" goes behind it.
    panels.ShowMessage("one", [this] { panels.ShowMessage("three", Note("three")); });
    panels.ShowMessage("two", Note("two"));
    for (const char* text : {"one", "two", "three"}) {
        Rest();
        EXPECT_EQ(TextOf("LBMsg"), text);
        Tap("GOAlertBtn");
    }
    Rest();
    // The first message's action notes nothing, hence two notes for three messages.
    EXPECT_EQ(notes, (Lines{"two", "three"}));
    EXPECT_FALSE(panels.IsOpen(POPUP_PANEL));
}

TEST_F(Popups, WhatIsRefusedAgainAndAgainIsReadOnce) {
    // Five requests make two messages, in the order in which each text first came.
    for (const char* text : {"refused", "refused", "sold out", "refused", "sold out"}) panels.ShowMessage(text);
    for (const char* text : {"refused", "sold out"}) {
        Rest();
        EXPECT_EQ(TextOf("LBMsg"), text);
        Tap("GOAlertBtn");
    }
    Rest();
    EXPECT_FALSE(panels.IsOpen(POPUP_PANEL));
    // A text is dropped only while the same one is showing or waiting. Once read, it may come
    // again.
    panels.ShowMessage("refused");
    EXPECT_TRUE(panels.IsOpen(POPUP_PANEL));
}

TEST_F(Popups, AnActionThatChangesTheSceneDoesNotCloseTheNextMessage) {
    // The new message is asked for from within the old one's button, so the old one's closing is
    // still to come and must not take the new one with it.
    panels.ShowMessage("old", [this] {
        panels.LoadScene("Map", false);
        panels.ShowMessage("new");
    });
    Rest();
    Tap("GOAlertBtn");
    Rest();
    EXPECT_EQ(TextOf("LBMsg"), "new");
}

TEST_F(Popups, AQuestionTakesOneAnswerWhateverFollowsWhileItCloses) {
    const auto answer = [this](const std::string& way) { way == "key" ? panels.BackBtnCtrl() : Tap(way); };
    // Each row holds the first answer, the second, and the one note expected. The back key counts
    // as "close", so key and then buttonYes must leave "close" alone.
    for (const Lines& row : {Lines{"buttonYes", "buttonNo", "yes"}, Lines{"buttonNo", "buttonClose", "no"},
                             Lines{"buttonYes", "key", "yes"}, Lines{"key", "buttonYes", "close"}}) {
        Ask();
        answer(row[0]);
        // No rest before this, so the second answer arrives while the question is still closing.
        answer(row[1]);
        Rest();
        // Empties the notes as well, so each row starts from none.
        EXPECT_EQ(std::exchange(notes, {}), Lines{row[2]}) << row[0] << ", " << row[1];
        EXPECT_FALSE(panels.IsOpen(CONFRIM_PANEL));
    }
}

TEST_F(Popups, TheAutomaticActionRunsAfterAMinuteAndNeverTwice) {
    panels.ShowPanel(RESULT_POPUP_PANEL,
                     {MessageOpening{.text = "Linked", .action = Note("pressed"), .actsByItself = true}});
    // The press comes just before the minute is up, and the rest after it runs to about 60.6
    // seconds. An automatic action that outlived the press would show as a second "pressed".
    Loop::Run(59.95);
    Tap("buttonOkay");
    Rest();
    panels.ShowPanel(RESULT_POPUP_PANEL,
                     {MessageOpening{.text = "Linked", .action = Note("by itself"), .actsByItself = true}});
    // The second popup counts a minute of its own: nothing has happened at 59 seconds, and at 61
    // the action has run and the popup has closed.
    Loop::Run(59);
    EXPECT_EQ(notes, Lines{"pressed"});
    Loop::Run(2);
    EXPECT_EQ(notes, (Lines{"pressed", "by itself"}));
    EXPECT_FALSE(panels.IsOpen(RESULT_POPUP_PANEL));
}

TEST_F(Popups, AMessageStaysUntilItIsAnsweredWhateverBecomesOfTheScreens) {
    panels.ShowError("Try again");
    panels.ShowSmallConnectingPanel();
    // This brings a message of its own, which has to wait behind "Try again" and shows once that
    // is answered.
    App::Net::ApiTrans::Inst().QuitByServer("test");
    panels.CloseAllSubPanel();
    panels.LoadScene("Map", false);
    Rest();
    // The connecting panel goes with the screens, unlike the message.
    EXPECT_FALSE(panels.IsOpen(SMALL_CONNECTING_PANEL));
    EXPECT_EQ(TextOf("LBMsg"), "Try again");
    panels.BackBtnCtrl();
    Rest();
    EXPECT_EQ(TextOf("LBMsg"), Util::UIText("UI_ETC_153"));  // now it tells of the line
}

TEST_F(Popups, ASecondToastIsDroppedUnlessItIsSet) {
    panels.ShowToast("one");
    Loop::Run(1);
    panels.ShowToast("two");
    EXPECT_EQ(TextOf("labelMsg"), "one");
    // Set changes the toast that is already up, whereas ShowToast leaves it alone.
    panels.As<App::UI::IShortTimeMsgPanel>(SHORT_TIME_PANEL)->Set("three");
    // The toast is still up 2.4 seconds after it opened, and gone after the 0.6 seconds of the
    // rest that follows.
    Loop::Run(1.4);
    EXPECT_EQ(TextOf("labelMsg"), "three");
    Rest();
    EXPECT_FALSE(Shows("labelMsg"));
}

TEST_F(Popups, NoticesShowOneAfterAnotherForTheirFullTime) {
    Announce(2);
    Announce(3);
    GoTo("Map");  // forgets those two
    // The number without a row in the table is passed over and takes up no time. Events 2 and 3
    // may be announced again because the change of scene dropped them.
    for (const int event : {1, 2, 987654, 3}) Announce(event);
    for (const int event : {1, 2, 3}) {
        // The three waits add up to one lifeTime, so each notice is read 0.1 seconds after its
        // start and 0.1 seconds before its end. A notice that is late or short fails at one of the
        // two.
        Loop::Run(0.1);
        EXPECT_EQ(TextOf("SystemMsgLable"), NoticeOf(event));
        Loop::Run(lifeTime - 0.2);
        EXPECT_EQ(TextOf("SystemMsgLable"), NoticeOf(event));
        Loop::Run(0.1);
    }
    Rest();
    EXPECT_FALSE(panels.IsOpen(SYSTEM_POPUP_PANEL));
}

TEST_F(Popups, ANoticeWaitsWhileAWindowIsOpen) {
    panels.ShowPanel(SHOP_PANEL);
    Announce(1);
    // Waits longer than a notice lives, to show that its time does not run out unseen behind the
    // window.
    EXPECT_FALSE(StepUntil([] { return Shows("SystemMsgLable"); }, lifeTime + 1));
    panels.End(SHOP_PANEL);
    EXPECT_TRUE(StepUntil([] { return Shows("SystemMsgLable"); }, 1));
}

TEST_F(Popups, TheFourthWrongTouchTurnsTheReturnPopupIntoTheWarning) {
    for (int touch = 1; touch <= 4; ++touch) {
        panels.ShowPanel(AUTO_PREVENTION_POPUP_PANEL);
        Rest();
        Tap("LBMsg");  // on the window, and so not wrong
        TouchAt({5, 5});
        // Follows at once and must not count again: the total rises by one for each opening, not
        // for each touch.
        TouchAt({5, 5});
        Rest();
        EXPECT_EQ(Global::Taps().wrongInputCount, touch);
        // The first three wrong touches close the popup. The fourth leaves it open as the warning
        // and sends the only report.
        EXPECT_EQ(panels.IsOpen(AUTO_PREVENTION_POPUP_PANEL), touch == 4);
        EXPECT_EQ(Sent("_abuse_add"), touch == 4);
    }
    EXPECT_EQ(TextOf("LBTitle"), Util::UIText("UI_ETC_242"));
    panels.BackBtnCtrl();
    Rest();
    EXPECT_TRUE(Loop::IsQuitting());
}

// A mode whose stage report succeeds when the test says so.
struct ReportingMode : App::Game::Field, App::Unit::StageBeginSender {
    // Answers before it returns, through exactly one of the two handlers, and counts refused
    // reports as well.
    void SendBegin(int, Action onSuccess, Handler<const std::string&> onRefused) override {
        ++reports;
        succeeds ? onSuccess() : onRefused("__busy");
    }
    bool succeeds = false;
    int reports = 0;
};

TEST_F(Popups, TheReturnPopupOutlivesAFailedReportAndNeverDoublesUnasked) {
    const auto mode = Make<ReportingMode>();
    Global::Manager::Battle().SetMode(mode);
    Global::Data::User().SetStage(Table::ConstInt("REBORN_MIN_STAGE") + 1);
    // Opened as doubled and closed without an answer. The next opening passes no arguments, and
    // the "0" in bDouble below shows that nothing was carried over from this one.
    panels.ShowPanel(AutoPreventionPopupPanel::Opening{.isDoubled = true});
    panels.CloseAllSubPanel();
    panels.ShowPanel(AUTO_PREVENTION_POPUP_PANEL);
    Rest();
    // The server will refuse the request itself, and still the popup has to be closed at the end.
    server.mischief.Plan(App::Net::GameReborn::Req::Api, Practice::Trick::Refuse("__no"));

    // The mode refuses this report, so no request goes out and the popup stays for another try.
    Tap("GOAlertBtn");
    Rest();
    mode->succeeds = true;
    Tap("GOAlertBtn");
    // Lands while the accepted tap is still being dealt with, and must add neither a third report
    // nor a second request.
    Tap("GOAlertBtn");
    Rest();
    EXPECT_EQ(mode->reports, 2);
    // Stops the test here on a wrong count, since the next line reads the first entry.
    ASSERT_EQ(Sent(App::Net::GameReborn::Req::Api), 1);
    EXPECT_EQ(server.journal.Arrived(App::Net::GameReborn::Req::Api)[0].Field("bDouble"), "0");
    EXPECT_FALSE(panels.IsOpen(AUTO_PREVENTION_POPUP_PANEL));
}

TEST_F(Popups, AnUnfinishedPurchaseIsCheckedAndThenOffered) {
    const TBL::Data::CBilling billing = Table::GenData().Billing.Values().front();
    App::Data::User& user = Global::Data::User();
    // The first receipt fits no product, so it must not put a name into the message.
    for (const std::string& pid : {std::string("unknown"), billing.Google()}) {
        user.restoreList.push_back(Make<vrel::IAPV4::IAPV4Receipt>());
        user.restoreList.back()->product.marketPid = pid;
    }
    user.IAPHistory().Add(billing.ProductID(), Make<App::Net::IAP>());
    user.IAPHistory()[billing.ProductID()]->_s = 3;
    const TBL::Data::CBilling closed = Table::GenData().Billing.Values().at(1);  // at the store, but not delivered
    user.IAPHistory().Add(closed.ProductID(), Make<App::Net::IAP>(closed.ProductID()));
    user.IAPHistory()[closed.ProductID()]->_s = 2;
    // Loading the map offers nothing. The purchases come up only when the scenario loads.
    GoTo("Map");
    EXPECT_FALSE(panels.IsOpen(POPUP_PANEL));
    GoTo("Scenario");
    Rest();
    EXPECT_EQ(TextOf("LBMsg"),
              Text::Format(Util::UIText("UI_PAID_SEVERAL"), billing.ProductName() + ", " + closed.ProductName()));
    // One check goes out, although there are two receipts and two entries in the history.
    EXPECT_EQ(Sent("_iap_receipt_check"), 1);
    user.restoreList.clear();
}

// With POPUP_SHOTS naming a folder, this also leaves a picture of each there.
TEST_F(Popups, EachOpensInEnglishAndKoreanWithoutAKeyForAText) {
    for (const std::string language : {"EN", "KO"}) {
        // The tables have to change before the labels take their texts anew, and both before the
        // texts below are looked up.
        Global::Info().Language = language;
        Table::Manager::Inst().Use(Table::ReadBuiltTableSet(language));
        Label::TakeTextsAnew();
        const std::string text = Util::UIText("UI_ETC_153");
        // Built anew for each language, because the looked-up texts are stored in it. Some rows
        // pass a bare key instead, and there the panel has to look up the text itself, or the
        // check for "UI_" below fails.
        const std::pair<App::Enum::UI_PANEL, Args> popups[] = {
            {POPUP_PANEL, {MessageOpening{.text = text, .hasFairy = true}}},
            {RESULT_POPUP_PANEL, {MessageOpening{.text = Util::UIText("UI_ETC_092")}}},
            {CONFRIM_PANEL, {QuestionOpening{.text = "UI_ETC_241"}}},
            {CONFRIM_PANEL, {QuestionOpening{.text = text, .type = CONFIRM_TYPE::MINE_SETTING_TYPE, .wave = 4}}},
            {CONFRIM_PANEL, {QuestionOpening{.text = text, .type = CONFIRM_TYPE::MINE_MAIN_TYPE, .wave = 12}}},
            {SHORT_TIME_PANEL, {ToastOpening{Util::UIText("UI_ETC_205")}}},
            {SYSTEM_POPUP_PANEL, {App::UI::SystemPopup{SYSTEMPOPUP_TYPE::EVENTNOTICE, 1}}},
            {INFO_POPUP_PANEL, {InfoPopupPanel::Opening{"UI_ETC_140", "UI_ETC_243"}}},
            {ALERT_PANEL, {AlertPanel::Opening{Util::UIText("UI_ETC_205")}}},
            {AUTO_PREVENTION_POPUP_PANEL, {}},
            {AUTO_PREVENTION_POPUP_PANEL, {AutoPreventionPopupPanel::Opening{.isWarning = true}}},
            {BLOCK_PANEL, {MessageOpening{.text = text}}},
            {CONNECTING_PANEL, {}},
            {SMALL_CONNECTING_PANEL, {}}};
        int number = 0;
        for (const auto& [id, arguments] : popups) {
            panels.ShowPanel(id, arguments);
            Loop::Run(1);
            // Hidden labels are left out, as they may well be empty.
            for (const Ref<Label>& label : panels.GetPanel(id)->GetAllBelow<Label>(Node::SHOWN_ONLY))
                EXPECT_FALSE(label->GetText().empty() || label->GetText().starts_with("UI_"))
                    << language << " " << label->GetNode()->Path() << ": " << label->GetText();
            // The counter moves only when pictures are saved and starts again for each language.
            if (const char* folder = std::getenv("POPUP_SHOTS"))
                Display::SavePng(Text::Format("{0}/{1}-{2:00}-{3}.png", folder, language, ++number, id));
            GoTo("Map");
        }
    }
}

}  // namespace
