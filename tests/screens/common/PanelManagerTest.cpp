/*
 * Checks how panels open, cover each other and close, and what they do to the bars, the blur, the
 * touches, the back key and the battle meanwhile. Two small screens stand in for real ones:
 * ProbeScreen runs the actions that a test hands over, and ProbeMain remembers whether its bars
 * are shown. The fixture opens the main panel first, so it heads the list of open ids. Opening and
 * closing take time, and many tests act in the middle of that or within a single frame. What
 * matters most is that counters, barriers and dimming return to their resting state.
 */
#include <gmock/gmock.h>

#include "battle/managers/Battle.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "net/connection/Ask.h"
#include "net/operations/Reports.h"
#include "tables/Tables.h"
#include "tests/screens/common/PanelTest.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/helpers/MobileBlur.h"
#include "ui/panels/BackKey.h"
#include "ui/panels/CoroutineManager.h"
#include "ui/panels/UI.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/panels/links/StageScreens.h"

// Any screen.
class ProbeScreen : public TSBasePanel {
    COMPONENT(ProbeScreen, TSBasePanel)
    struct Opening {
        std::string text;
        // Called from Init and Reload, which lets a test fail, close panels or take notes at
        // exactly those moments.
        Action onInit, onRefresh;
    };

    // The base is set up first, since the opening is read from data. The empty default serves
    // screens that are opened without one.
    void Init(UI_PANEL id, const Args& arguments) override {
        TSBasePanel::Init(id, arguments);
        data.Get<Opening>(0, {}).onInit();
    }
    void Reload() override { data.Get<Opening>(0, {}).onRefresh(); }
    // A change of the wallet goes the same way as a reload, so one note covers both.
    void UpdateAsset(App::Enum::ASSET) override { Reload(); }
};
DESCRIBE(ProbeScreen) {}

class ProbeMain : public BasePanel, public App::UI::IMainPanel {
    COMPONENT(ProbeMain, BasePanel)

    void OnUpdateDisplayFullScreenWindow(bool is_show, bool) override { barsShown = is_show; }
    bool barsShown = true;
};
DESCRIBE(ProbeMain) {}

namespace {

using Probe = ProbeScreen::Opening;

class PanelManager : public PanelTest {
protected:
    PanelManager() { panels.ShowPanel(MAIN_PANEL); }

    bool BarsShown() { return panels.As<ProbeMain>(MAIN_PANEL)->barsShown; }
    bool IsBlurred() { return panels.UIRoot()->GetBelow<MobileBlur>()->IsEnabled(); }
    std::vector<App::Enum::UI_PANEL> Open() { return panels.OpenIds(); }
    // The name of whatever would take a touch at that point, or an empty text when nothing would.
    static std::string Touched(Vec2 point) { return Touch::At(point) ? Touch::At(point)->Name() : ""; }
    void HoldBackKey(double seconds) {
        Input::SetKey(Key::ESCAPE, true);
        Loop::Run(seconds);
        Input::SetKey(Key::ESCAPE, false);
        Rest();
    }
    // Steps the back key in each frame from here on. The key is held inside the lambda, so its
    // hold time lasts from frame to frame. Without this call HoldBackKey has no effect on the
    // panels.
    void StepBackKey() {
        Loop::At(Loop::Phase::LAYOUT).Add([key = App::UI::BackKey()]() mutable { key.Step(); });
        Rest();
    }
};

using testing::ElementsAre;

TEST_F(PanelManager, AFullScreenFadesInItsFramesAndThenShowsItsContent) {
    // The second round opens the screen after a full closing and must fade in from the start
    // again.
    for (int opening = 0; opening < 2; ++opening) {
        panels.ShowPanel(SHOP_PANEL);
        const Ref<Node> frames = NodePath("ShopPanel/Frames").Single();
        Loop::Run(0.05);
        // Early in the fade the frames are nearly clear and the content is still hidden, but blur
        // and bars have already changed.
        EXPECT_NEAR(frames->alpha, 0.1, 0.05);
        EXPECT_FALSE(Shows("ShopPanel/mainPanel"));
        EXPECT_TRUE(IsBlurred());
        EXPECT_FALSE(BarsShown());
        Rest();
        EXPECT_EQ(frames->alpha, 1);

        Tap("ShopPanel/Close");
        EXPECT_FALSE(Shows("ShopPanel/mainPanel"));
        // The content goes at once, while the panel counts as open until its frames have faded.
        EXPECT_TRUE(panels.IsOpen(SHOP_PANEL));
        // This is 0.045 seconds, a little more than the closing fade needs.
        Loop::Run(0.1 / 4 + 0.02);
        EXPECT_FALSE(Shows("ShopPanel"));
        EXPECT_FALSE(IsBlurred());
        EXPECT_TRUE(BarsShown());
    }
}

TEST_F(PanelManager, ACoveredRequestLetsNoSecondTapThrough) {
    using App::Net::AbuseAdd;
    panels.ShowPanel(SHOP_PANEL);
    Rest();
    const Ref<Node> button = NodePath("ShopPanel/Close").Single();
    // The button now sends a covered request instead of closing, so each tap that gets through is
    // counted in the journal.
    Util::Clicks(button).Set([] { ::Ask<AbuseAdd>(Make<AbuseAdd::Req>(1), nullptr, {.covered = true}); });
    const auto sent = [this] { return server.journal.Arrived(AbuseAdd::Req::Api).size(); };
    const auto tapTwiceAndAgain = [&] {
        server.mischief.Plan(AbuseAdd::Req::Api, Practice::Trick::Delay(1));
        // A real press through the input is followed by a click in the same frame and another
        // while the answer is still on its way. Only the first may send.
        Input::SetButton(0, true);
        Input::SetButton(0, false);
        Tap("ShopPanel/Close");  // in the same frame
        Loop::Run(0.1);
        Tap("ShopPanel/Close");
        // Longer than the planned delay of 1, so the answer has come and the cover is gone before
        // the next round.
        Loop::Run(2);
    };
    // The press goes to wherever the pointer is, so it is first moved onto the button.
    Input::MovePointer(*Touch::ToScreen(*button, {}));
    tapTwiceAndAgain();
    EXPECT_EQ(sent(), 1u);
    tapTwiceAndAgain();
    EXPECT_EQ(sent(), 2u) << "the answer uncovers the button";
}

TEST_F(PanelManager, ThePopupsGroundComesAndGoesWithIt) {
    panels.ShowMessage("Hello");
    const Ref<Node> ground = NodePath("PopupPanel/UIBackground").Single();
    Loop::Run(0.05);
    EXPECT_LT(ground->alpha, 0.5f);
    Rest();
    const float dim = ground->alpha;
    EXPECT_GT(dim, 0.5f);
    panels.End(POPUP_PANEL);
    Loop::Run(0.08);
    // Shortly after the closing begins the popup is still there, but its ground has to be clearly
    // lighter already.
    EXPECT_TRUE(Shows("PopupPanel") && ground->alpha < dim - 0.2f) << ground->alpha;
}

TEST_F(PanelManager, ClosedInTheFrameItOpenedItReallyClosesAndOpensWithNewArguments) {
    for (const auto id : {SHOP_PANEL, GAME_INFO_PANEL}) {
        panels.ShowPanel(id, {Probe{"first"}});
        // The lease does not keep the panel alive, so it can tell later whether the panel is
        // really gone.
        const Lease opening = panels.GetActiveBasePanel(id);
        // Showing a panel that is open already changes nothing, and the new arguments are dropped.
        panels.ShowPanel(id, {Probe{"dropped"}});
        EXPECT_EQ(opening->data.Get<Probe>(0).text, "first");
        // No frame has passed since the opening, so the closing meets a panel that has hardly
        // begun to appear.
        panels.End(id);
        Rest();
        EXPECT_FALSE(panels.IsOpen(id));
        EXPECT_FALSE(opening);

        panels.ShowPanel(id, {Probe{"second"}});
        Rest();
        EXPECT_EQ(panels.GetActiveBasePanel(id)->data.Get<Probe>(0).text, "second");
        EXPECT_TRUE(panels.As<ProbeScreen>(id)->mainPanel->IsActiveInHierarchy());
    }
}

TEST_F(PanelManager, TheMainScreenComesBackAfterTheLastPanelEvenWhenThatIsAPlainPopup) {
    panels.ShowPanel(SHOP_PANEL);
    panels.ShowMessage("Sold out");
    panels.End(SHOP_PANEL);
    Rest();
    // The popup still stands although the screen beneath it has closed, so the bars must wait for
    // it.
    EXPECT_FALSE(BarsShown());
    Tap("GOAlertBtn");
    Rest();
    EXPECT_TRUE(BarsShown());
    EXPECT_FALSE(IsBlurred());
}

TEST_F(PanelManager, NoTouchPassesABarrierAtTheEdgesOfAnyScreen) {
    for (const auto id : {SHOP_PANEL, GAME_INFO_PANEL, SMALL_CONNECTING_PANEL}) {
        panels.ShowPanel(id);
        // The three widths at the same height move the edges, and a barrier of fixed size would
        // leave some of them open.
        for (const Vec2 size : {Vec2{960, 720}, Vec2{1280, 720}, Vec2{1480, 720}}) {
            Screen::SetSize(ToInt(size.x), ToInt(size.y));
            Rest();
            // The second point is the last pixel inside the screen, since the size itself already
            // lies outside.
            for (const Vec2 corner : {Vec2{0, 0}, size - Vec2{1, 1}})
                EXPECT_TRUE(Touch::At(corner) && Touch::At(corner)->IsBelow(*panels.GetPanel(id))) << EnumName(id);
        }
        panels.End(id);
        Rest();
        EXPECT_EQ(Touched({20, 20}), "Field");
    }
}

TEST_F(PanelManager, TheBackKeyClosesTheNewestFirstAndRepeatsWhileHeld) {
    StepBackKey();
    panels.ShowPanel(SHOP_PANEL);
    panels.ShowPanel(GAME_INFO_PANEL);
    panels.ShowMessage("Hello");

    // While the connecting sign is shown, even a long press closes nothing.
    panels.ShowSmallConnectingPanel();
    HoldBackKey(1);
    panels.EndSmallConnectingPanel();
    EXPECT_THAT(Open(), ElementsAre(MAIN_PANEL, SHOP_PANEL, GAME_INFO_PANEL, POPUP_PANEL));

    // 0.28 seconds close one panel and 0.4 seconds close two, so the first repeat comes between
    // these times.
    HoldBackKey(0.28);
    EXPECT_THAT(Open(), ElementsAre(MAIN_PANEL, SHOP_PANEL, GAME_INFO_PANEL));
    HoldBackKey(0.4);
    EXPECT_THAT(Open(), ElementsAre(MAIN_PANEL));
    // With only the main panel left, the key asks whether to quit.
    HoldBackKey(0.1);
    EXPECT_THAT(Open(), ElementsAre(MAIN_PANEL, GAME_QUIT_PANEL));
}

TEST_F(PanelManager, PowerSavingTakesTouchesAndTheBackKeyUntilItEnds) {
    // Writes the template that the blackout panel is built from. The stream closes at the end of
    // the line, so the file is complete before the panel is shown.
    std::ofstream(content.path + "/templates/UI/BlackoutPanel.xml") << R"(<panel depth="200"><ProbeScreen/></panel>)";
    panels.ShowBlackoutPanel();
    panels.SetEnabledUICamera(false);
    panels.BackBtnCtrl();
    Rest();
    // The blackout panel is not among the open ids, and the back key neither closes it nor opens
    // the question about quitting.
    EXPECT_THAT(Open(), ElementsAre(MAIN_PANEL));
    EXPECT_EQ(Touched({20, 20}), "UIBackground");

    panels.SetEnabledUICamera(true);
    panels.BlackoutPanel()->EndPanel();
    EXPECT_FALSE(panels.IsActivePowerSavingMode());
    EXPECT_EQ(Touched({20, 20}), "Field");
    EXPECT_TRUE(BarsShown());
}

TEST_F(PanelManager, ABeginnersBattleStandsUntilTheSecondPanelClosesAlsoPastTheStageLimit) {
    panels.ShowPanel(SHOP_PANEL);
    panels.ShowPanel(GAME_INFO_PANEL);
    EXPECT_EQ(panels.GameStop(), 2);
    EXPECT_EQ(panels.RageEvnet(), 2);
    // Reaching this stage ends the beginner's pause for later openings, but the pauses already
    // taken still have to be given back.
    Global::Data::User().SetStage(Table::ConstInt("Combat_Under_UI_Stage"));
    panels.End(GAME_INFO_PANEL);
    Rest();
    // One panel is still open, so nothing is resumed yet.
    EXPECT_EQ(battle.calls, (Lines{"Pause SCREENS", "Pause SCREENS"}));
    Tap("ShopPanel/Close");
    Rest();
    // Two pauses are answered by one resume, when the last panel has closed.
    EXPECT_EQ(battle.calls, (Lines{"Pause SCREENS", "Pause SCREENS", "Resume SCREENS"}));

    panels.ShowPanel(SHOP_PANEL);
    EXPECT_EQ(battle.calls.size(), 3u) << "no beginner any more";
}

TEST_F(PanelManager, AnOpeningThatFailsOrEndsItselfLeavesNothingBehind) {
    // The error reaches the caller, but the half-opened panel must take back its pause, blur and
    // barrier.
    EXPECT_THROW(panels.ShowPanel(SHOP_PANEL, {Probe{.onInit = [] { throw GameError("broken"); }}}), GameError);
    // Closes itself from within its own opening, before ShowPanel has finished.
    panels.ShowPanel(GAME_INFO_PANEL, {Probe{.onInit = [this] { panels.CloseAllSubPanel(); }}});
    EXPECT_THROW(panels.ShowPanel(AD_FREE_PANEL), GameError);
    panels.ShowPanel(NONE);
    panels.ShowPanel(EGG_OPEN_PANEL);  // not built

    EXPECT_THAT(Open(), ElementsAre(MAIN_PANEL));
    EXPECT_EQ(panels.RageEvnet(), 0);
    EXPECT_EQ(battle.calls, Lines{});
    EXPECT_TRUE(BarsShown());
    EXPECT_FALSE(IsBlurred());
    EXPECT_EQ(Touched({20, 20}), "Field");
}

TEST_F(PanelManager, AReloadANewDayAndAWalletChangeReachWhatStaysOpenOnce) {
    // Bound twice on purpose: a second binding must not make the notes below appear twice.
    Global::Manager::UI().SetMode();
    Global::Manager::UI().SetMode();
    const std::function<void()> refreshes[] = {[this] { GoTo("Scenario"); },
                                               [] {
                                                   // Moves the server's time on by a full day. The
                                                   // change is noticed in the next step of the loop.
                                                   Global::Utils().SetServerTime(Global::Utils().Secs() + 24 * 3600);
                                                   Loop::Step();
                                               },
                                               [] { Global::Data::User().OnAssetEvt(App::Enum::ASSET::GOLD, 5); }};
    for (const auto& refresh : refreshes) {
        // The first refresh closes the middle panel while the round is still going on, so that
        // panel must be passed over although it was open at the start.
        panels.ShowPanel(SHOP_PANEL, {Probe{.onRefresh = [this] { panels.Loaded(GAME_INFO_PANEL)->EndPanel(true); }}});
        panels.ShowPanel(GAME_INFO_PANEL, {Probe{.onRefresh = Note("closed one")}});
        panels.ShowPanel(GAME_QUIT_PANEL, {Probe{.onRefresh = Note("last one")}});
        refresh();
        // The notes are emptied at the same time, so each way of refreshing is judged by its own.
        EXPECT_EQ(std::exchange(notes, {}), Lines{"last one"});
        EXPECT_THAT(Open(), ElementsAre(MAIN_PANEL, SHOP_PANEL, GAME_QUIT_PANEL));
        panels.CloseAllSubPanel();
    }
}

TEST_F(PanelManager, TheGamesEventsAreHeardOnceHoweverOftenTheyAreBound) {
    for (int i = 0; i < 2; ++i) Global::Manager::UI().SetMode(), Global::Manager::UI().SetBattleEvt();
    EXPECT_EQ(Global::Data::User().InboxEvt.Count(), 1u);
    EXPECT_EQ(Global::Data::User().AssetEvt.Count(), 2u) << "the panels and the mode";
    EXPECT_EQ(Global::Manager::Battle().Now()->ClearEvent.Count(), 1u);
}

// Takes its note only after a short wait, which leaves time to remove the routine or change the
// scene before that.
Routine NoteLater(Action note) {
    co_await Wait::Seconds(0.2);
    note();
}

TEST_F(PanelManager, AChangeOfSceneLeavesNothingDimmedBlockedOrBlurred) {
    panels.ShowPanel(SHOP_PANEL);
    panels.ShowQuestion("one", nullptr);
    panels.ShowQuestion("two", nullptr);
    panels.ShowSmallConnectingPanel();
    Rest();
    // The scene changes right after this, so the closing is cut off halfway.
    panels.End(SHOP_PANEL);
    panels.CoroutineManager().Add("late", NoteLater(Note("late")));
    GoTo("Map");
    Rest();

    // The main panel goes with the old scene as well.
    EXPECT_THAT(Open(), ElementsAre());
    EXPECT_EQ(panels.RageEvnet() + panels.GameStop(), 0);
    EXPECT_FALSE(IsBlurred());
    EXPECT_FALSE(Shows("UIBackground"));
    EXPECT_EQ(Touched({640, 360}), "");
    // The routine that was waiting has been dropped with the scene and takes no note.
    EXPECT_EQ(notes, Lines{});

    panels.ShowPanel(SHOP_PANEL);
    Rest();
    EXPECT_TRUE(Shows("ShopPanel/Close")) << "it left in the middle of its closing";
}

TEST_F(PanelManager, ANamedRoutineStartsOnceAndKeepsItsName) {
    CoroutineManager& named = panels.CoroutineManager();
    // Removing a name that was not added is an error and not a silent step.
    EXPECT_THROW(named.Del("a"), GameError);
    // The second "a" is ignored because the name is taken, and "b" is removed before its wait is
    // over.
    for (const char* name : {"a", "a", "b"}) named.Add(name, NoteLater(Note(name)));
    named.Del("b");
    Rest();
    // The first "a" has long finished, but its name stays taken, so this one does not start
    // either.
    named.Add("a", NoteLater(Note("again")));
    Rest();
    EXPECT_EQ(notes, Lines{"a"});
}

TEST_F(PanelManager, AllPanelsCloseOneAfterAnotherNewestFirst) {
    for (const auto id : {SHOP_PANEL, GAME_INFO_PANEL}) {
        panels.ShowPanel(id);
        // Each panel notes its own name when it has finished closing, so the notes give the order.
        panels.Loaded(id)->onFinshed.Add(Note(EnumName(id)));
    }
    Rest();
    panels.RomoveAllAvtivePanel();
    Rest();
    EXPECT_EQ(notes, (Lines{"GAME_INFO_PANEL", "SHOP_PANEL"}));
    // The main panel is closed too, unlike with CloseAllSubPanel.
    EXPECT_THAT(Open(), ElementsAre());
}

TEST_F(PanelManager, ALogoCallsBackAndGoesOrStaysWithoutACallback) {
    // With a callback the logo calls it once and leaves. Without one the second logo stays on the
    // screen.
    panels.ShowLogo(Note("done"));
    panels.ShowLogo2(nullptr);
    Loop::Run(3);
    EXPECT_EQ(notes, Lines{"done"});
    EXPECT_FALSE(Shows("Logo"));
    EXPECT_TRUE(Shows("Logo2"));
}

}  // namespace
