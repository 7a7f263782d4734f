/*
 * Opens the help panel on a small made-up rule book and works it from outside, by node paths:
 * buttons are clicked, and what the labels say is read back. The fixture puts the table in place
 * before it sets up the user. The tests then go round in Open, Click and Close, on one panel
 * registry, so what one opening leaves behind can be seen in the next.
 */
#include "engine/draw/Label.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Button.h"
#include "model/user/User.h"
#include "screens/help/HelpInfoPanel.h"
#include "tables/texts/UIText.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using enum App::Enum::UI_PANEL;

// Group 1 has one page, 3 has three in a wrong order, 6 has six; there is no group 9.
class Help : public ServerTest {
protected:
    Help() {
        std::vector<std::string> rows;
        const auto add = [&](int group, int page) {
            const std::string members = R"("Index": {0}, "GroupID": {1}, "PageNo": {2}, "MainTopic": "Group {1}")";
            // Index counts on from 0 in the order of adding, so page 3 of group 3 has index 0 and
            // its page 1 has index 1; sorting by index would show them wrongly. The outer braces
            // stay outside Format, so they need no doubling.
            rows.push_back("{" + Text::Format(members, rows.size(), group, page) +
                           Text::Format(R"(, "SubTopic": "Page {0}")", page) + "}");
        };
        for (const int page : {3, 1, 2}) add(3, page);
        for (int page = 1; page <= 6; ++page) add(6, page);
        add(1, 1);
        TestTables::UseWorld({{"RuleBook", "[" + Text::Join(rows, ",") + "]"}});
        Global::Data::User().Init(account);
    }
    void Open(const Args& opening) {
        panels.ShowPanel(GUILD_GOLD_INFO_PANEL, opening);
        Loop::Run(1);
    }
    void Close() {
        panels.CloseAllSubPanel();
        Loop::Run(1);
    }
    // at(0) throws when no such node is shown, so a click on a hidden button fails the test
    // instead of passing unnoticed.
    static void Click(const std::string& path) { NodePath(path).Shown().at(0)->Get<Button>()->OnClick(); }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Page() {
        return NodePath("HelpInfoPanel/Topic").Shown().at(0)->Get<Label>()->GetText() + ", " +
               NodePath("subText").Shown().at(0)->Get<Label>()->GetText();
    }

    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::UI::Panel& panels = Global::UI::Panel();
};

TEST_F(Help, ItsPagesTurnFromTheFirstToTheLast) {
    Open({HelpInfoPanel::Opening{3}});
    EXPECT_EQ(Page(), "Group 3, Page 1");
    EXPECT_FALSE(Shows("prev"));
    Click("next");
    EXPECT_TRUE(Shows("prev"));
    Click("next");
    EXPECT_EQ(Page(), "Group 3, Page 3");
    EXPECT_FALSE(Shows("next"));
    Close();
    // Without an Opening the panel comes back to group 3, the last one shown, but to its first
    // page and not to page 3, where it was closed.
    Open({});
    EXPECT_EQ(Page(), "Group 3, Page 1");
}

TEST_F(Help, TheButtonsGiveWayToManyPages) {
    Open({HelpInfoPanel::Opening{6}});
    const auto placeOf = [](const char* button) { return NodePath(button).Single()->LocalPosition().x; };
    EXPECT_EQ(placeOf("next"), 180);
    Click("next");
    EXPECT_EQ(placeOf("prev"), -180);
    Close();
    Open({HelpInfoPanel::Opening{1}});
    EXPECT_FALSE(Shows("prev") || Shows("next"));
}

TEST_F(Help, AGroupWithoutPagesIsToldAndForgotten) {
    Open({HelpInfoPanel::Opening{3}});
    Close();
    Open({HelpInfoPanel::Opening{9}});
    EXPECT_FALSE(panels.IsOpen(GUILD_GOLD_INFO_PANEL));
    EXPECT_EQ(NodePath("LBMsg").Shown().at(0)->Get<Label>()->GetText(), Util::UIText("UI_HELP_NO_PAGES_TEXT"));
    Close();
    Open({HelpInfoPanel::Opening{3}});
    EXPECT_EQ(Page(), "Group 3, Page 1");
}

}  // namespace
