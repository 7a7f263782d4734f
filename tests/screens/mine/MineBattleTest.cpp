#include "battle/kinds/PC.h"
#include "battle/tools/FieldScene.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Touch.h"
#include "model/rules/Places.h"
#include "model/user/User.h"
#include "practice/account/MineNotes.h"
#include "screens/mine/battle/MineDefenseMainPanel.h"
#include "tests/support/MineShift.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

// The mine's battle screen over a run on the practice server.
namespace {
using namespace App::Enum;

struct MineScreenTest : OfflineServerTest {
    // The first three fight, the others wait.
    void Begin(std::vector<int> heroes) {
        server.Edit([&](Practice::Player& player) {
            const auto run = Make<App::Net::MineData>();
            run->gold = "1000";
            for (size_t place = 0; place < heroes.size(); ++place) {
                const auto member = Make<App::Net::MineMember>();
                member->idx = heroes[place];
                (place < 3 ? run->playList : run->holdList).push_back(member);
                if (member->idx > 1001) player.Grant(REWARD_TYPE::CHARACTER, 1, member->idx);
            }
            player.notes.Page<Practice::MineNotes>() = {.run = run, .lives = 3, .revivals = 2};
        });
        Global::Data::User().Init(SignIn());
        App::Data::Take(*Ask<App::Net::MineWaveGet>());
        scene = FieldScene::Create();
        mine = Make<MineShift>();
        scene->Play(mine);
        mine->Init();
        EXPECT_TRUE(StepUntil([&] { return mine->State() == STAGE_STATE::BATTLE; }));
        screen = panels.GetActiveBasePanel(UI_PANEL::MINE_DEFENCE_MAIN_PANEL).As<MineDefenseMainPanel>();
    }
    static void Tap(const std::string& path) {
        const auto shown = NodePath(path).Shown();
        ASSERT_FALSE(shown.empty()) << path;
        shown[0]->Send("OnClick");
        Loop::Run(0.1);
    }
    void TapSeats(std::initializer_list<const char*> seats) {
        Tap("buttonChangeBegin");
        for (const char* seat : seats) Tap(std::string(seat) + "/buttonSelect");
    }
    std::vector<int> Fighters() const {
        std::vector<int> fighters;
        for (int key = 0; key < 3; ++key) fighters.push_back(mine->GetBattleUnit(true, key)->charIdx);
        return fighters;
    }

    App::UI::Panel& panels = Global::UI::Panel();
    Ref<FieldScene> scene;
    Ref<MineShift> mine;
    Ref<MineDefenseMainPanel> screen;
};

TEST_F(MineScreenTest, WhoMayChangePlaces) {
    Begin({1001, 1002, 0, 1003, 0, 0});
    using Team = std::vector<int>;
    TapSeats({"Fighter1", "Fighter1", "Waiter1"});
    EXPECT_TRUE(screen->IsSelectMode()) << "the first choice was taken back";
    Tap("Fighter2/buttonSelect");
    EXPECT_FALSE(screen->IsSelectMode());
    EXPECT_EQ(Fighters(), (Team{1001, 1003, 0}));

    TapSeats({"Fighter1", "Waiter1"});
    EXPECT_EQ(Fighters(), (Team{1001, 1003, 0})) << "who has just left cools down";
    screen->ActionAndroidBackButton();
    EXPECT_FALSE(screen->IsSelectMode());

    TapSeats({"Fighter1", "Waiter2"});
    EXPECT_EQ(Fighters(), (Team{0, 1003, 0})) << "one may rest";
    TapSeats({"Fighter2", "Waiter3"});
    EXPECT_EQ(Fighters(), (Team{0, 1003, 0})) << "the last one may not";
}

TEST_F(MineScreenTest, APopupHoldsTheBattleUntilItIsAnswered) {
    Begin({1001, 1002, 0, 0, 0, 0});
    mine->SetTimeScale(2);
    mine->GetBattleUnit(true, 0)->unit->ForceDie(false);
    EXPECT_TRUE(StepUntil([] { return !NodePath("Fighter1/objRetiredBubble").Shown().empty(); }));
    const auto timeIn = [&](double seconds) {
        const float before = mine->BattleTimer();
        Loop::Run(seconds);
        return before - mine->BattleTimer();
    };
    Tap("Fighter1/buttonLevelUpAll");
    EXPECT_TRUE(panels.IsOpen(UI_PANEL::CONFRIM_PANEL));
    screen->Resume();
    EXPECT_EQ(timeIn(1), 0) << "a video that could not be loaded meanwhile changes nothing";
    Tap("ConfirmPanel/buttonYes");
    EXPECT_NEAR(timeIn(1), 2, 0.1);
    EXPECT_TRUE(mine->GetBattleUnit(true, 0)->IsAlive());
    EXPECT_EQ(mine->Revival(), 1);
}

TEST_F(MineScreenTest, AHeldFingerBuysOnAndEndsAutomaticMode) {
    Begin({1001, 1002, 0, 0, 0, 0});
    Tap("buttonAuto");
    EXPECT_TRUE(mine->IsAutoMode());
    const int before = mine->GetBattleUnit(true, 1)->level;
    const Ref<Node> button = NodePath("Fighter2/buttonLevelUP").Shown().at(0);
    button->Send("OnPress", {true});
    EXPECT_FALSE(mine->IsAutoMode());
    mine->remainGoldCount = 1'000'000;
    Loop::Run(0.52);
    button->Send("OnPress", {false});
    Loop::Run(0.5);
    EXPECT_EQ(mine->GetBattleUnit(true, 1)->level, before + 40) << "at 0.2, 0.3, 0.4 and 0.5 seconds";
}

}  // namespace
