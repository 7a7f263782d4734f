/*
 * Adds two panels of the main screen to a bare node and checks what they ask of the recorded
 * server and device. One test feeds button names to the asset panel and counts the results. The
 * other builds the box panel's parts by hand, opens a stack of boxes and records how the reward
 * lines scroll past. In both, the account is loaded into the user before the panel is added.
 */
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/system/RecordedDevice.h"
#include "model/user/User.h"
#include "screens/main/AssetPanel.h"
#include "screens/main/BattleBoxInfoPanel.h"
#include "tests/support/RecordedBattle.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using App::Enum::UI_PANEL;

// Both are for templates to carry, and none does yet.
class Bars : public ServerTest {
protected:
    RecordedBattle& battle = Core::RunningBattle::Use<RecordedBattle>();
    App::Data::User& user = Global::Data::User();
    Ref<Node> bar = Node::Create("Bar", Global::UI::Panel().UIRoot());
};

TEST_F(Bars, AButtonOfTheOldBarLeadsWhereItsNameSays) {
    user.Init(account);
    const auto panel = bar->Add<AssetPanel>();
    // Five names must add up to one open panel, one inbox request and one opened address, so a
    // name like Stranger may add no second request or address.
    for (const char* name : {"AchiBtnGrp", "Stranger", "GoogleBtnGrp", "PostBtnGrp", "CommunityBtnGrp"})
        panel->EventController(Node::Create(name));
    Settle();
    EXPECT_TRUE(Global::UI::Panel().IsOpen(UI_PANEL::CHAET_PANEL));
    EXPECT_EQ(server.journal.Arrived("_inbox_list").size(), 1u);
    EXPECT_EQ(dynamic_cast<RecordedDevice&>(Device::Inst()).openedUrls.size(), 1u);
}

TEST_F(Bars, TheBestBoxesOpenTogetherAndTheirContentsScrollBy) {
    // Box 2 has the highest DisplaySequence and comes first, although box 1 has more copies. The
    // wide reward count makes six different lines all but certain, which the numbering by text
    // below relies on.
    TestTables::UseWorld({{"ArmsBoxDesc", R"([{"Idx": 1, "BoxID": 1, "BoxLv": 1},
            {"Idx": 2, "BoxID": 2, "BoxLv": 1, "DisplaySequence": 5, "SmallIconSprite": "best"},
            {"Idx": 3, "BoxID": 3, "BoxLv": 1, "DisplaySequence": 4, "SmallIconSprite": "next"}])"},
                          {"ArmsBox", R"([{"EventID": 1, "BoxID": 2, "BoxLv": 1, "EventType": 1, "Ratio": 10000,
            "RewardCountMin": 1, "RewardCountMax": 100000}])"}});
    Arrange([](Practice::Player& player) {
        for (const auto& [box, count] : {std::pair(1, 9), {2, 6}, {3, 1}}) player.account->boxInven.Add(box, count);
    });
    user.Init(account);

    const auto panel = bar->Add<BattleBoxInfoPanel>();
    for (auto* part : {&panel->GOBoxIconGrp, &panel->GOBgEffectGrp, &panel->GOEffectGrp})
        *part = Node::Create("Part", bar);
    const auto window = panel->LBInfoWindow = Node::Create("Window", bar)->Add<Label>();
    const auto icon = panel->SPBoxIcon = Node::Create("Icon", panel->GOBoxIconGrp)->Add<Sprite>();
    const auto count = panel->LBCount = Node::Create("Count", panel->GOBoxIconGrp)->Add<Label>();
    panel->Init(UI_PANEL::NONE, {});
    EXPECT_EQ(icon->SpriteName() + " " + count->GetText(), "best x 6");

    panel->BoxItemClick();
    // This second click must not send another request, as the journal check at the end shows.
    panel->BoxItemClick();
    std::string last, windows;
    std::vector<std::string> lines;  // as they came
    StepUntil([&] {
        const std::string seen = window->GetText();
        // An unchanged text is skipped, so the empty window before the first line does not end the
        // wait. Later an empty text means that the last line has gone.
        if (std::exchange(last, seen) == seen) return false;
        if (seen.empty()) return true;
        for (const std::string& line : Text::Split(seen, '\n')) {
            const auto found = std::ranges::find(lines, line);
            windows += Text::Of(static_cast<int>(found - lines.begin()) + 1);
            if (found == lines.end()) lines.push_back(line);
        }
        windows += ' ';
        return false;
    });
    EXPECT_EQ(windows, "1 12 123 1234 2345 3456 456 56 6 ");
    EXPECT_EQ(icon->SpriteName() + " " + count->GetText(), "next x 1");
    EXPECT_EQ(server.journal.Arrived("_open_box").size(), 1u);
}

}  // namespace
