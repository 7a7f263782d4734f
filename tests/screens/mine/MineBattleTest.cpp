/*
 * Drives the mine's battle screen over a real run kept by the practice server. Begin stores a run,
 * signs in, takes the run over to the client, plays it in a fresh field scene and waits for the
 * battle before it fetches the screen. The tests then tap nodes by path and compare the screen
 * with the state of the mine, above all whether the battle is held while something is open. The
 * last test does not use Begin, but starts the client from its first scene and walks to the mine.
 */
#include "battle/kinds/PC.h"
#include "battle/managers/Battle.h"
#include "battle/tools/FieldScene.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/journey/NodePath.h"
#include "engine/widgets/Touch.h"
#include "model/rules/Places.h"
#include "model/user/User.h"
#include "platform/CPlatform.h"
#include "practice/account/MineNotes.h"
#include "screens/mine/battle/MineDefenseMainPanel.h"
#include "tables/texts/UIText.h"
#include "tests/support/MineShift.h"
#include "tests/support/ServerTest.h"
#include "tests/support/TestTables.h"
#include "ui/panels/Panel.h"

// The mine's battle screen over a run on the practice server.
namespace {
using namespace App::Enum;

// The scene and the mine are built in Begin, not in a constructor, so a test has to call Begin
// before it uses the helpers that read them.
struct MineScreenTest : OfflineServerTest {
    // The first three fight, the others wait.
    void Begin(std::vector<int> heroes, const std::string& stored = "{}") {
        // The run has to be on the server before the sign-in and the request below, which bring it
        // to the client. A hero 0 stands for an empty place.
        server.Edit([&](Practice::Player& player) {
            const auto run = Make<App::Net::MineData>();
            Json::DecodeInto(stored, *run);
            // Written after the decoding, so these values win over any in the stored text.
            run->gold = "1000";
            run->rageCount = 1;
            for (size_t place = 0; place < heroes.size(); ++place) {
                const auto member = Make<App::Net::MineMember>();
                member->idx = heroes[place];
                (place < 3 ? run->playList : run->holdList).push_back(member);
                // Neither the empty place 0 nor 1001, which the player has already, needs a grant.
                if (member->idx > 1001) player.Grant(REWARD_TYPE::CHARACTER, 1, member->idx);
            }
            player.notes.Page<Practice::MineNotes>() = {.run = run, .lives = 3};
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
        // A failed ASSERT leaves this function but not the test that called it. It also keeps
        // shown[0] from reading an empty list.
        ASSERT_FALSE(shown.empty()) << path;
        shown[0]->Send("OnClick");
        Loop::Run(0.1);
    }
    static bool Shows(const std::string& path) { return !NodePath(path).Shown().empty(); }
    static std::string Read(const std::string& path) { return NodePath(path).Shown().at(0)->Get<Label>()->GetText(); }
    // At which the battle runs.
    float Speed() const { return mine->IsPause() ? 0 : mine->TimeScale(); }
    void TapSeats(std::initializer_list<const char*> seats) {
        Tap("buttonChangeBegin");
        for (const char* seat : seats) Tap(std::string(seat) + "/buttonSelect");
    }
    // Lists the three seats by key, with 0 for an empty one. Key 0 is the seat that the screen
    // calls Fighter1.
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
    // The second tap on Fighter1 takes the choice back, so Waiter1 becomes the first choice and a
    // partner is still wanted. Fighter2 completes the pair, and 1003 takes the place of 1002.
    TapSeats({"Fighter1", "Fighter1", "Waiter1"});
    EXPECT_TRUE(screen->IsSelectMode()) << "the first choice was taken back";
    Tap("Fighter2/buttonSelect");
    EXPECT_FALSE(screen->IsSelectMode());
    EXPECT_EQ(Fighters(), (Team{1001, 1003, 0}));

    // Waiter1 is now 1002, who left the fight a moment ago. The refused swap leaves the select
    // mode on, and the back button has to end it.
    TapSeats({"Fighter1", "Waiter1"});
    EXPECT_EQ(Fighters(), (Team{1001, 1003, 0})) << "who has just left cools down";
    screen->ActionAndroidBackButton();
    EXPECT_FALSE(screen->IsSelectMode());

    // Waiter2 is an empty place, so this swap sends 1001 to rest and leaves 1003 alone in the
    // fight.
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
    // Tells how far the battle's timer runs down in the given seconds. At the time scale of 2, one
    // second takes off 2.
    const auto timeIn = [&](double seconds) {
        const float before = mine->BattleTimer();
        Loop::Run(seconds);
        return before - mine->BattleTimer();
    };
    Tap("Fighter1/buttonLevelUpAll");
    EXPECT_TRUE(panels.IsOpen(UI_PANEL::CONFRIM_PANEL));
    // Resuming must not start the battle while the question is still open.
    screen->Resume();
    EXPECT_EQ(timeIn(1), 0) << "a video that could not be loaded meanwhile changes nothing";
    Tap("ConfirmPanel/buttonYes");
    EXPECT_NEAR(timeIn(1), 2, 0.1);
    EXPECT_TRUE(mine->GetBattleUnit(true, 0)->IsAlive());
    // The run began with two revivals, and this one used the first.
    EXPECT_EQ(mine->Revival(), 1);
}

TEST_F(MineScreenTest, AVideoForACapsuleHoldsTheBattleHoweverItEnds) {
    Global::Platform().Ads = Node::Create("Videos")->Add<Platform::Ads>();
    Loop::Run(1);
    Begin({1001, 1002, 0, 0, 0, 0});
    mine->SetTimeScale(2);
    // The order matters. The failed load in the second case leaves no video for the third, and
    // slot 2 stays empty until the late reward fills it, which is why the last case uses slot 1.
    for (const std::string end : {"early", "fail", "none is there", "late-reward", "watch"}) {
        SCOPED_TRACE(end);
        const bool isWatched = end == "watch" || end == "late-reward";
        const int slot = end == "watch" ? 1 : 2;
        if (end == "fail") outside.Plan("Ads.load", "fail");  // the next one
        // With no video there is nothing to show, and a planned end would be left over for the
        // next case.
        if (end != "none is there") outside.Plan("Ads.show", end);
        Tap(Text::Format("Capsule{0}/{0}", slot));
        EXPECT_EQ(Speed(), 0);
        Tap("MineDefenseSlotItemBuyPanel/buttonAds");
        Loop::Run(2);
        Settle();
        panels.End(UI_PANEL::POPUP_PANEL);  // which holds a beginner's battle, too
        Loop::Run(0.6);
        EXPECT_EQ(Speed(), 2);
        EXPECT_EQ(mine->GetADSCapsule(slot) != nullptr, isWatched);
    }
}

// The reward of a video may come when the player has gone on to something else.
TEST_F(MineScreenTest, TheBattleWaitsForTheLastOfSeveralPopups) {
    Begin({1001, 1002, 0, 0, 0, 0});
    mine->SetTimeScale(2);
    Tap("buttonReturn");
    // Gives the capsule directly, as a video's late reward would, while the question about leaving
    // is still open.
    mine->ReqBuySlot(0, false, nullptr);
    Settle();
    EXPECT_TRUE(mine->GetADSCapsule(0));
    EXPECT_EQ(Speed(), 0) << "the player is still being asked";
    panels.BackBtnCtrl();
    Loop::Run(0.6);
    EXPECT_EQ(Speed(), 2);
}

TEST_F(MineScreenTest, AHeldFingerReadsTheCapsuleThatATapUses) {
    Begin({1001, 1002, 0, 0, 0, 0});
    mine->ReqBuySlot(1, false, nullptr);
    Settle();
    const Ref<Node> button = NodePath("Capsule1/1").Single();
    // Plays a whole touch, with the click that follows the release even after a long hold. The
    // text is read before the release, since the tooltip must be gone afterwards.
    const auto press = [&](double seconds) {
        button->Send("OnPress", {true});
        Loop::Run(seconds);
        const std::string read = Shows("Capsule1/tooltip") ? Read("Capsule1/tooltip") : "";
        button->Send("OnPress", {false});
        button->Send("OnClick");
        Settle();
        Loop::Run(0.6);
        EXPECT_FALSE(Shows("Capsule1/tooltip"));
        return read;
    };
    // Held for 0.6 seconds, the button shows the capsule's name and the click must not use it.
    // After 0.1 seconds it is the other way round.
    EXPECT_EQ(press(0.6), mine->GetAdsCapsuleName(1));
    EXPECT_FALSE(mine->GetADSCapsule(1)->isUse);
    EXPECT_EQ(press(0.1), "");
    EXPECT_TRUE(mine->GetADSCapsule(1)->isUse);
}

TEST_F(MineScreenTest, TheWindowFollowsTheRun) {
    // The second wave is random, so its row shows question marks until the wave is reached.
    Begin({1001, 0, 0, 0, 0, 0}, R"({"mapList": [{"idx": 1}, {"idx": 4, "isRandom": true}, {"idx": 3}]})");
    const auto wave = [](const std::string& row) { return Read("Number" + row) + " " + Read("Type" + row); };
    EXPECT_EQ(wave("1"), "1 " + Util::UIText("Mine_Tag_swarm"));
    EXPECT_EQ(wave("2"), "2 ????");
    EXPECT_EQ(wave("3"), "3 " + Util::UIText("Mine_Tag_heavy"));
    EXPECT_EQ(Read("labelGold") + Read("labelLife") + Read("labelRevival"), BigInteger(1000).ToDisplay(false) + "x3x2");

    // After 0.15 seconds about 65.75 are left, and the label rounds down to 65 seconds, 01:05.
    mine->battleTimer = 65.9f;
    Loop::Run(0.15);
    EXPECT_EQ(Read("labelTimer"), "01:05");
    EXPECT_TRUE(Shows("Light1"));
    const Ref<App::Unit::PC> hero = mine->GetBattleUnit(true, 0)->unit;
    // The run holds one rage, so its light must be out after this one.
    EXPECT_TRUE(mine->BeginRageMode(*hero));
    Loop::Run(4);
    EXPECT_FALSE(Shows("Light1"));
    // The gauge counts to 100, while a sprite's fill goes from 0 to 1.
    EXPECT_FLOAT_EQ(NodePath("Fire1").Single()->Get<Sprite>()->Fill(), mine->RageGuage() / 100);
    EXPECT_GT(mine->RageGuage(), 10);

    // The condition runs again at each step, so enemies that appear later are struck down too,
    // until the wave counts as cleared.
    EXPECT_TRUE(StepUntil([&] {
        for (const auto& unit : App::Game::UnitList(mine->UnitsOf(UNIT_GROUP::ENEMY))) {
            if (unit->IsDead()) continue;
            unit->SetHP("0");
            unit->DoIfDead(false, hero.Get());
        }
        return mine->IsSkip();
    }));
    Loop::Run(0.15);
    // The timer's label reads Clear, and the 0 is the number of monsters left.
    EXPECT_EQ(Read("labelTimer") + Read("labelRemainMonsterCount"), "Clear0");
    EXPECT_EQ(Read("labelGold"), mine->Gold().ToDisplay(false));
    EXPECT_GT(mine->Gold(), 1000);
    EXPECT_TRUE(StepUntil([&] { return mine->waveNum == 2; }));
    // The first row belongs to the current wave, so the second wave has moved up into it.
    EXPECT_EQ(wave("1"), "2 " + Util::UIText("Mine_Tag_wings")) << "no longer a secret";
}

TEST_F(MineScreenTest, AHeldFingerBuysOnUntilItSlidesOffAndEndsAutomaticMode) {
    Begin({1001, 1002, 0, 0, 0, 0});
    Tap("buttonAuto");
    EXPECT_TRUE(mine->IsAutoMode());
    const int before = mine->GetBattleUnit(true, 1)->level;
    const Ref<Node> button = NodePath("Fighter2/buttonLevelUP").Shown().at(0);
    button->Send("OnPress", {true});
    EXPECT_FALSE(mine->IsAutoMode());
    // Plenty of gold, so that the purchases stop because of the finger and not for want of money.
    // It comes after automatic mode has ended.
    mine->remainGoldCount = 1'000'000;
    Loop::Run(0.52);
    button->Send("OnDragOut");
    Loop::Run(0.5);
    button->Send("OnPress", {false});
    // Four purchases of ten levels each. The half second after the finger slid off must add none,
    // although the release comes later.
    EXPECT_EQ(mine->GetBattleUnit(true, 1)->level, before + 40) << "at 0.2, 0.3, 0.4 and 0.5 seconds";
}

// The mine's own scene, in the whole client.
TEST_F(OfflineServerTest, ATouchKnocksAtTheMinesStoneButNotBelowIt) {
    server.Edit([](Practice::Player& player) {
        const auto run = Make<App::Net::MineData>();
        Json::DecodeInto(R"({"idx": 20, "gold": "0", "playList": [{"idx": 1001}], "holdList": [{"idx": 0}],
                            "mapList": [{"idx": 1001}, {"idx": 1001, "isBonus": true}]})",
                         *run);
        player.notes.Page<Practice::MineNotes>() = {.run = run, .lives = 3};
    });
    stepsConnection = false;
    Scenes::Load("Logo");
    ASSERT_TRUE(StepUntil([] { return !NodePath("goStart").Shown().empty(); }));
    NodePath("goStart").Single()->Send("OnClick");
    App::UI::Panel& panels = Global::UI::Panel();
    // Waits until the client's own requests are done before the test sends one itself.
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(UI_PANEL::MAIN_PANEL) && ApiTrans::Inst().IsIdle(); }));
    App::Data::Take(*Ask<App::Net::MineWaveGet>());
    panels.LoadScene("MineDefence", false);
    ASSERT_TRUE(StepUntil([&] { return panels.IsOpen(UI_PANEL::MINE_DEFENCE_MAIN_PANEL); }));

    const auto mine = Global::Manager::Battle().Now().As<App::Game::MineDefence>();
    ASSERT_TRUE(StepUntil([&] { return mine->IsBeginTouchBonusMode(); }));
    for (const auto& hero : mine->UnitsOf(UNIT_GROUP::PLAYER)) hero->SetTimeScale(0);  // who would knock, too
    // Taps at the given height in the middle of the world and tells whether the gold grew. Press
    // and release get a step each, so that the game sees both.
    const auto pays = [&](float height) {
        const BigInteger before = mine->Gold();
        Input::MovePointer(Camera::Main()->WorldToScreen({0, height}));
        for (const bool isDown : {true, false}) {
            Input::SetButton(0, isDown);
            Loop::Step();
        }
        return mine->Gold() > before;
    };
    EXPECT_TRUE(pays(3));
    // These two heights close in on the lower edge of the stone, which lies between -2.299 and
    // -2.31.
    EXPECT_TRUE(pays(-2.299f));
    EXPECT_FALSE(pays(-2.31f));
}

}  // namespace
