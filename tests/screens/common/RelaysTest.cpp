/*
 * Checks whom the panel manager speaks to when the back key is pressed, a game event is raised or
 * a stage ends. Every panel whose template lies outside UI/Common is replaced by the same
 * listening screen, which writes its panel's name and a word for the call into one shared list. A
 * test opens some of these screens, raises events, then takes the list and compares it line by
 * line, so order counts as much as content. The last test asks the manager directly about an offer
 * to share.
 */
#include <gmock/gmock.h>

#include "core/settings/CInfo.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CFacebookShare.h"
#include "tests/screens/common/PanelTest.h"
#include "ui/helpers/MobileBlur.h"
#include "ui/panels/PanelTable.h"
#include "ui/panels/links/FightResults.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/panels/links/StageScreens.h"

// Stands for any screen that the manager speaks to, and notes what it hears.
class ListeningScreen : public BasePanel,
                        public App::UI::IMainPanel,
                        public App::UI::IOpenMenuPanel,
                        public App::UI::IGuildChatingPanel,
                        public App::UI::IGameInfoPanel,
                        public App::UI::IFightPanel {
    COMPONENT(ListeningScreen, BasePanel)

    struct Heard {
        // One list for all listeners, so the order of calls across different screens is kept.
        std::vector<std::string> lines;
    };

    // True means that the key has been used up by shutting a window. The next press finds none and
    // returns false, which leaves the key to whatever comes after this screen.
    bool ActionAndroidBackButton() override {
        Note("back");
        return std::exchange(hasWindow, false);
    }
    bool IsOpen() const override { return slidOpen; }
    void SetClose() override { slidOpen = false; }
    // Works as a switch: a second call shuts the menu again.
    void Open() override { slidOpen = !slidOpen; }

    void UpdateCharInfo(int idx, bool reset) override { Note(Text::Format("info {0} {1}", idx, reset)); }
    void SetBtnLevelUp(int) override { Note("level"); }
    void SetBtnGradeUp(int) override { Note("grade"); }
    void SetCharInfoBtnGrp() override { Note("cards"); }
    // Both the clearing and the end of a stage arrive here, and only the flag tells them apart.
    void SetNextStage(bool isView) override { Note(isView ? "cleared" : "ended"); }
    void SetGameBuffData(bool, bool) override { Note("buffs"); }
    void RefrashIcon() override { Note("icons"); }
    void UpdateNotifiedInfo() override { Note("dots"); }
    void SetDeadPC(int) override { Note("dead"); }

    bool slidOpen = false, hasWindow = false;

private:
    // The panel's name comes first, since one class stands in for all these screens.
    void Note(const std::string& what) { Service<Heard>().lines.push_back(EnumName(panel) + " " + what); }
};
DESCRIBE(ListeningScreen) {}

namespace {

using App::Enum::UI_PANEL;
using testing::ElementsAre;
using testing::IsEmpty;

class Relays : public PanelTest {
protected:
    // Listeners runs before the base class exists, so it has to stay static and touch no member.
    Relays() : PanelTest(Listeners()) {}

    static Lines Heard() { return std::exchange(Service<ListeningScreen::Heard>().lines, {}); }
    // Only for panels whose template is a listener. Those under UI/Common keep their own and would
    // not convert.
    ListeningScreen& Show(UI_PANEL id) {
        panels.ShowPanel(id);
        return *panels.GetActiveBasePanel(id).As<ListeningScreen>();
    }

private:
    static Templates Listeners() {
        Templates templates;
        // This also takes the place of stubs that the base class writes, such as the main panel,
        // because a test's own templates are written last.
        for (const App::UI::UIPanelData& row : App::UI::PanelTable::Rows())
            if (!Text::Contains(row.path, "UI/Common/")) templates[row.path] = "<panel><ListeningScreen/></panel>";
        for (const std::string scene : {"PvP", "CapsuleKingdom", "Goodnight", "MineDefence", "Cave", "Raid"})
            templates["scenes/" + scene] = "<node/>";
        return templates;
    }
};

TEST_F(Relays, InAStageTheBackKeyShutsWindowMenuAndChatBeforeItOffersToQuit) {
    ListeningScreen &menu = Show(OPEN_MENU_PANEL), &chat = Show(GUILD_CHATING_PANEL);
    const Ref<MobileBlur> blur = panels.UIRoot()->GetBelow<MobileBlur>();
    // Sets the state directly instead of opening anything, so that a window, the menu and the chat
    // are all there at once.
    menu.hasWindow = menu.slidOpen = chat.slidOpen = true;
    panels.SetCameraBlur(true);

    // In the order in which the key must shut them. The first press takes the menu's window and
    // leaves the menu, the second finds no window and shuts the menu, the third shuts the chat.
    for (const bool* next : {&menu.hasWindow, &menu.slidOpen, &chat.slidOpen}) {
        // Asking for the blur to go has no effect while one of the three is still open. After the
        // loop the same call does switch it off.
        panels.SetCameraBlur(false);
        EXPECT_TRUE(blur->IsEnabled() && !panels.IsNoneControl() && *next);
        panels.BackBtnCtrl();
        EXPECT_FALSE(*next || panels.IsOpen(GAME_QUIT_PANEL));
    }
    panels.SetCameraBlur(false);
    EXPECT_FALSE(blur->IsEnabled());
    panels.BackBtnCtrl();
    EXPECT_TRUE(panels.IsOpen(GAME_QUIT_PANEL));
}

TEST_F(Relays, ElsewhereTheBackKeyGoesToTheResultAndElseToTheMainScreen) {
    const std::tuple<const char*, UI_PANEL, UI_PANEL> cases[] = {
        {"PvP", PVP_MAIN_PANEL, PVP_RESULT_PANEL},
        {"Raid", RAID_MAIN_PANEL, RAID_RESULT_PANEL},
        {"CapsuleKingdom", CK_MAIN_PANEL, CK_RESULT_PANEL},
        {"Map", MAP_SELECTION_PANEL, MAP_CLEAN_UP_PANEL},
        {"MineDefence", MINE_DEFENCE_MAIN_PANEL, MINE_DEFENCE_RESULT_PANEL},
        {"Cave", CAVE_MAIN_PANEL, CAVE_RESULT_PANEL}};
    for (const auto& [scene, main, result] : cases) {
        GoTo(scene);
        panels.StartPanel(scene);
        // Pressed before the result is open, so the main screen hears it. The second press finds
        // both open and must go to the result alone.
        panels.BackBtnCtrl();
        Show(result);
        panels.BackBtnCtrl();
        EXPECT_THAT(Heard(), ElementsAre(EnumName(main) + " back", EnumName(result) + " back"));
    }
    // This scene has no screen that hears the key, so the offer to quit comes at once.
    GoTo("Goodnight");
    panels.StartPanel("Goodnight");
    panels.BackBtnCtrl();
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_TRUE(panels.IsOpen(GAME_QUIT_PANEL));
}

TEST_F(Relays, EventsReachTheOpenScreensOfTheirScene) {
    const int hero = Global::Data::User().PC().Keys().front();
    const auto raiseAll = [&] {
        // The same four are opened in every scene, so a silent one is silent because of the scene
        // and not because it is closed.
        for (const UI_PANEL id : {MAIN_PANEL, OPEN_MENU_PANEL, GAME_INFO_PANEL, RAID_MAIN_PANEL}) Show(id);
        panels.PCLevelUpEvt(7, 2, 0);
        panels.PCGradeUpEvent(7, 0);
        panels.PCGradeUpEvent(7, 2);
        panels.PCUpdate(hero, App::Data::User::KindBattlePet);
        panels.PCUpdate(hero, 1);
        panels.StageClearEvt(1);
        panels.StageEndEvt(1, true, {});
        panels.AchiEvt();
        panels.InboxEvt(1);
        panels.DeadPcEvt(hero);
        return Heard();
    };
    // The raid screen is open here too, yet the death at the end of the round leaves no line.
    EXPECT_EQ(raiseAll(), (Lines{"MAIN_PANEL level", "GAME_INFO_PANEL info 7 False", "MAIN_PANEL grade",
                                 "GAME_INFO_PANEL info 7 True", "GAME_INFO_PANEL icons", "MAIN_PANEL cards",
                                 "GAME_INFO_PANEL icons", "MAIN_PANEL cleared", "MAIN_PANEL ended", "MAIN_PANEL buffs",
                                 "OPEN_MENU_PANEL dots"}));
    GoTo("Raid");
    // Of the same ten events only two lines remain: the main and info screens hear nothing in a
    // raid, and the death now reaches the raid screen.
    EXPECT_THAT(raiseAll(), ElementsAre("OPEN_MENU_PANEL dots", "RAID_MAIN_PANEL dead"));

    GoTo("PvP");
    const auto reply = Make<App::Net::PvPGameEnd::Ack>();
    // With a reply at hand the end of a duel opens the result by itself and hands it that very
    // reply as its first argument.
    panels.StageEndEvt(1, true, reply);
    EXPECT_EQ(panels.GetActiveBasePanel(PVP_RESULT_PANEL)->data.Get<App::UI::DuelResultOpening>(0).reply, reply);
}

TEST_F(Relays, SharingIsOfferedWhenAThresholdIsCrossedUnlessRefused) {
    const int level = Table::GenData().FacebookShare[0].back().Option();
    // With a threshold of 10, going from 9 to 10 offers sharing, and going from 10 to 11 does not,
    // as the threshold was already reached.
    EXPECT_TRUE(panels.CheckFacebook(0, level - 1, level));
    EXPECT_FALSE(panels.CheckFacebook(0, level, level + 1));
    Global::Info().LocalOption().SetFBShareEveryDeny(true);
    // The same step as the first one, now turned down by the player's setting alone.
    EXPECT_FALSE(panels.CheckFacebook(0, level - 1, level));
}

}  // namespace
