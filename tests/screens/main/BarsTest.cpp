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
    for (const char* name : {"AchiBtnGrp", "Stranger", "GoogleBtnGrp", "PostBtnGrp", "CommunityBtnGrp"})
        panel->EventController(Node::Create(name));
    Settle();
    EXPECT_TRUE(Global::UI::Panel().IsOpen(UI_PANEL::CHAET_PANEL));
    EXPECT_EQ(server.journal.Arrived("_inbox_list").size(), 1u);
    EXPECT_EQ(dynamic_cast<RecordedDevice&>(Device::Inst()).openedUrls.size(), 1u);
}

TEST_F(Bars, TheBestBoxesOpenTogetherAndTheirContentsScrollBy) {
    TestTables::UseWorld({{"ArmsBoxDesc", R"([{"Idx": 1, "BoxID": 1, "BoxLv": 1},
            {"Idx": 2, "BoxID": 2, "BoxLv": 1, "DisplaySequence": 5, "SmallIconSprite": "best"},
            {"Idx": 3, "BoxID": 3, "BoxLv": 1, "DisplaySequence": 4, "SmallIconSprite": "next"}])"},
                          {"ArmsBox", R"([{"EventID": 1, "BoxID": 2, "BoxLv": 1, "EventType": 1, "Ratio": 10000,
            "RewardCountMin": 7, "RewardCountMax": 7}])"}});
    Arrange([](Practice::Player& player) {
        for (const auto& [box, count] : {std::pair(1, 9), {2, 6}, {3, 1}}) player.account->boxInven.Add(box, count);
    });
    user.Init(account);

    const auto window = Node::Create("LBInfoWindow", bar)->Add<Label>();
    const Ref<Node> group = Node::Create("GOBoxIconGrp", bar);
    const auto icon = Node::Create("SPBoxIcon", group)->Add<Sprite>();
    const auto count = Node::Create("LBCount", group)->Add<Label>();
    for (const char* name : {"GOBgEffectGrp", "GOEffectGrp"}) Node::Create(name, bar);
    const auto panel = bar->Add<BattleBoxInfoPanel>();
    panel->Init(UI_PANEL::NONE, {});
    EXPECT_EQ(icon->SpriteName() + " " + count->GetText(), "best x 6");

    panel->BoxItemClick();
    panel->BoxItemClick();
    std::vector<int> lines;
    std::string seen;
    StepUntil([&] {
        if (std::exchange(seen, window->GetText()) != seen)
            lines.push_back(seen.empty() ? 0 : 1 + static_cast<int>(std::ranges::count(seen, '\n')));
        return !lines.empty() && seen.empty();
    });
    EXPECT_EQ(lines, (std::vector{1, 2, 3, 4, 3, 2, 1, 0}));
    EXPECT_EQ(icon->SpriteName() + " " + count->GetText(), "next x 1");
    EXPECT_EQ(server.journal.Arrived("_open_box").size(), 1u);
}

}  // namespace
