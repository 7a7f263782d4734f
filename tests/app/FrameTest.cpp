/*
 * Runs the client against the practice server and checks what goes on around the fights: reports,
 * log, music, object pool, pointer input and the panels of the title. Each Frame test starts at
 * "touch to start" with an empty journal, acts through the manager or by clicking nodes, lets the
 * loop run, and reads what arrived with Sent. Time passes only as the loop is stepped, so waits
 * are exact numbers of seconds.
 */
#include "app/frame/GameBase.h"
#include "app/frame/GameManager.h"
#include "battle/managers/Battle.h"
#include "battle/mode/Field.h"
#include "core/scene/Resource.h"
#include "core/settings/Settings.h"
#include "engine/audio/Sound.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Label.h"
#include "engine/system/RecordedDevice.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Input.h"
#include "model/user/User.h"
#include "net/connection/ServerNotices.h"
#include "platform/GamePlatform.h"
#include "platform/outside/GameServices.h"
#include "screens/title/AuthPanel.h"
#include "screens/title/MainTitle.h"
#include "screens/tools/CheatPanel.h"
#include "screens/tools/FPS.h"
#include "tests/support/ServerTest.h"
#include "ui/panels/Panel.h"

namespace {

using App::Enum::GAME_MODE;
using App::Enum::UI_PANEL;

// A client that stands at "touch to start".
class Frame : public OfflineServerTest {
protected:
    Frame() { Boot(); }

    void Boot() {
        stepsConnection = false;
        Scenes::Load("Logo");
        EXPECT_TRUE(StepUntil([] { return IsShown("goStart"); }));
        Settle();
        // What the start itself sent is forgotten, so tests see only their own messages.
        server.journal.Clear();
    }

    static bool IsShown(std::string_view name) {
        const Ref<Node> node = Node::FindAnywhere(name);
        return node && node->IsActiveInHierarchy();
    }
    static void Click(std::string_view name) { Node::FindAnywhere(name)->Get<Button>()->OnClick(); }
    static GameManager& Manager() { return *GameManager::Inst(); }

    // One text per request, its fields joined by spaces and a missing one shown as "?". Without
    // fields the texts are empty, but their number still counts the requests.
    std::vector<std::string> Sent(const std::string& api, std::vector<std::string> fields) {
        std::vector<std::string> all;
        for (const auto& request : server.journal.Arrived(api)) {
            std::vector<std::string> values;
            for (const std::string& field : fields) values.push_back(request.Field(field).value_or("?"));
            all.push_back(Text::Join(values, " "));
        }
        return all;
    }
};

using Texts = std::vector<std::string>;

// Counts the attempts to settle gold instead of sending them. Only forced syncs count, and
// ReportGold only in a SCENARIO fight.
struct CountingMode : App::Game::Field {
    using Field::Field;
    Ref<App::Net::AssetApplyGold::Req> SyncForGolds(bool forced) override {
        syncs += forced;
        return nullptr;
    }
    void ReportGold() override { syncs += Mode() == GAME_MODE::SCENARIO; }  // other fights have none
    int syncs = 0;
};

// Tests call it as ::Run, because inside a fixture the plain name finds the member Run of
// testing::Test.
Ref<CountingMode> Run(GAME_MODE kind) {
    const auto mode = Make<CountingMode>(kind);
    Global::Manager::Battle().SetMode(mode);
    return mode;
}

}  // namespace

TEST_F(Frame, SkillLevelUpsAreGatheredUntilAnotherSkillOrTwoQuietSeconds) {
    server.Edit([](Practice::Player& player) {
        player.Hero(1001)->grade.SetValue(30);
        player.SetBalance(App::Enum::ASSET::KARMA, 1'000'000);
    });
    App::Net::ServerNotices::Inst().OutOfStep.Clear();  // the server refuses them: nothing has paid for them
    // The reports come 1.5 seconds apart, which is less than the two quiet seconds, so all five
    // stay gathered.
    for (int level = 2; level <= 6; ++level) {
        Manager().reports.OnSkillLvUp(1001, 1, 1, level);
        Loop::Run(1.5);
    }
    EXPECT_EQ(Sent("_pc_skill_level_up", {}), Texts{});
    // Another skill sends the one before it at once, as a single request from level 1 to 6, and
    // begins to gather anew.
    Manager().reports.OnSkillLvUp(1001, 2, 1, 2);
    Loop::Run(1.5);
    EXPECT_EQ(Sent("_pc_skill_level_up", {"skill", "before", "after"}), Texts{"1 1 6"});
    Loop::Run(5);
    EXPECT_EQ(Sent("_pc_skill_level_up", {"skill", "before", "after"}), (Texts{"1 1 6", "2 1 2"}));
    Manager().reports.OnSkillLvUp(1001, 2, 1, 3);
    // Losing the focus sends what is gathered without waiting.
    Loop::SetFocus(false);  // the player leaves before they are over
    Loop::Run(0.1);
    EXPECT_EQ(Sent("_pc_skill_level_up", {"skill", "before", "after"}).size(), 3u);
}

TEST_F(Frame, TheGoldOfLevelUpsWaitsForAStageMode) {
    // In a dungeon neither the time nor the change of focus may settle the gold; it stays due
    // until the SCENARIO mode below.
    const auto dungeon = ::Run(GAME_MODE::DUNGEON);
    Manager().reports.OnPcLevelUp();
    Loop::Run(3);
    Loop::SetFocus(false);
    Loop::SetFocus(true);
    EXPECT_EQ(dungeon->syncs, 0);

    const auto story = ::Run(GAME_MODE::SCENARIO);
    Loop::Run(3);
    EXPECT_EQ(story->syncs, 1);

    // Leaving syncs once more and notes the time. The focus is not given back here, yet the frames
    // that run on clear the note.
    Loop::SetFocus(false);
    EXPECT_EQ(story->syncs, 2);
    EXPECT_NE(Global::Info().OffPauseTime, 0);
    Loop::Run(1.2);
    EXPECT_EQ(Global::Info().OffPauseTime, 0) << "running frames count as a return";
}

TEST_F(Frame, AnExceptionInEveryFrameIsReportedOnceAMinute) {
    // "again" is logged in each of 61 seconds but sent only at 0 and 60. "other" has a minute of
    // its own and goes out at once.
    for (int second = 0; second < 61; ++second) {
        Log::Exception("again", "here");
        if (second == 30) Log::Exception("other", "there");
        Loop::Run(1);
    }
    EXPECT_EQ(Sent("_game_exception", {"condition", "stack"}), (Texts{"again here", "other there", "again here"}));
    // Takes the exceptions logged on purpose, so that they are not left over as errors of the
    // test.
    TakeErrors();
}

TEST_F(Frame, TheLogKeepsItsNewestLinesAcrossRunsAndSurvivesADamagedFile) {
    for (int line = 0; line < 1500; ++line) Log::Info("secret " + std::to_string(line));
    EXPECT_EQ(Manager().LogCount(), 1001);
    RestartClient();

    const std::string file = Files::Inst().PathOf(".logger.dat");
    // The stored file must not show the lines in plain text.
    EXPECT_FALSE(Text::Contains(Files::Inst().Read(file).value(), "secret"));
    CapturedLog log;
    // Added before Load, this line must still end up last: the stored lines go in front of it.
    // They begin at 499, since 499 to 1499 are the 1001 that were kept.
    log.Add("new", "", LogType::Warning);
    log.Load();
    EXPECT_EQ(log.Items().front().log, "secret 499");
    EXPECT_EQ(log.Items().back().type, "Warning");

    // A file that cannot be read costs the old lines, not the start: the new log holds only the
    // few lines of this run.
    Files::Inst().Write(file, "damaged");
    Boot();
    EXPECT_LT(Manager().LogCount(), 100);
}

TEST_F(Frame, MusicStartsAgainOnlyWhenAskedAndAllowed) {
    const Ref<Sound> music = Manager().PlayBGM(10052);
    EXPECT_TRUE(music->IsPlaying());
    Manager().StopBGM();
    // After StopBGM the sound is handed out but stays silent until StartBGM.
    EXPECT_FALSE(Manager().PlayBGM(10052)->IsPlaying());
    Manager().StartBGM();
    EXPECT_TRUE(music->IsPlaying());
    music->SetVolume(0);  // by a ride that the next scene has cut short
    EXPECT_FLOAT_EQ(Manager().PlayBGM(10053)->Volume(), 1);

    // With the option off, even StartBGM leaves the music silent.
    Global::Data::User().Option()->SetBackMusic(0);
    Manager().StartBGM();
    EXPECT_FALSE(music->IsPlaying());
}

TEST_F(Frame, EachBandOfPartyLevelsHasItsAchievement) {
    // Takes the place of the platform's services and only records the ids.
    struct Services : Platform::GameServices {
        void ReportProgress(const std::string& id, double, Handler<bool>) override { reported.push_back(id); }
        Texts reported;
    };
    const Services& services = Platform::GameServices::Use<Services>();
    Global::Settings().achievementIds = {"a", "b", "c", "d", "e"};
    // Seven levels bring six reports: one level reports nothing, and the last id comes twice.
    for (const int level : {2, 3, 6, 9, 14, 15, 40}) Manager().CompleteGoogleAchievement(level);
    EXPECT_EQ(services.reported, (Texts{"a", "b", "c", "d", "e", "e"}));
}

TEST_F(Frame, OneCheckFreesTheLongestIdleObjectOfEachLevel) {
    const Ref<Node> root = Manager().GoPool()->GetNode(), effects = Node::Create("Effects/Hit", root);
    const auto wait = [](const Ref<Node>& parent, int idleSeconds, bool inUse = false) {
        const Ref<Node> node = Node::Create("waiting", parent);
        // AccessTime is set back, so nothing has to wait for minutes. An active node counts as in
        // use.
        node->Add<App::Manager::Resource::ObjectID>()->AccessTime = Global::Utils().Secs() - idleSeconds;
        node->SetActive(inUse);
        return node;
    };
    // The node in use has been idle longest and must stay. Of two that are equally old, the second
    // goes first.
    const Ref<Node> used = wait(root, 900, true), first = wait(root, 400), second = wait(root, 400);
    // The limit lies between these two: 301 seconds are too long, 300 are not. They stand on a
    // level of their own, so one goes here in the same check as one below the root.
    const Ref<Node> old = wait(effects, 301), young = wait(effects, 300);

    Manager().GoPool()->CheckExpireObject();
    EXPECT_TRUE(first && !second && !old);
    Manager().GoPool()->CheckExpireObject();
    EXPECT_TRUE(!first && used && young);
}

TEST_F(Frame, PeriodPackagesAreNotedAtTheStart) {
    // Product 67 sets the gold flag and 562 the mine flag while the date lies a day ahead; a day
    // past it sets neither.
    for (const auto& [product, days, gold, mine] :
         {std::tuple{67, 1, true, false}, {562, 1, false, true}, {67, -1, false, false}}) {
        server.Edit([product = product, days = days](Practice::Player& player) {
            const auto purchase = Make<App::Net::IAP>(product);
            purchase->_d = LocalTime::FromSeconds(START).AddDays(days);
            purchase->_s = 3;
            // Emptied first, so that the product of the round before does not count.
            player.account->iapHistory = {};
            player.account->iapHistory.Add(product, purchase);
        });
        // The flags are set while the client starts, so each case needs a new start.
        RestartClient();
        Boot();
        EXPECT_EQ(Global::Info().IsUsePeriodGoldFeverPackage, gold) << product << " " << days;
        EXPECT_EQ(Global::Info().IsUsePeriodMineFeverPackage, mine) << product << " " << days;
    }
}

TEST_F(Frame, AHostTicksThroughItsFaultsAndHearsThePointer) {
    struct Host : GameBase {
        void OnGameStart() override { heard += "start "; }
        void OnGameTick(float) override {
            // Only the first tick throws. The later ones must come all the same, with one error
            // left to take.
            if (++ticks == 1) throw GameError("tick");
        }
        void OnMouseDown() override { heard += "down "; }
        void OnMouseUp() override { heard += "up "; }
        void OnLeave() override { heard += "leave"; }
        std::string heard;
        int ticks = 0;
    };
    Global::UI::Panel().LoadScene("Exit", false);
    Loop::Step();
    const Ref<Host> host = Node::Create("Game")->Add<Host>();
    // Two buttons, each pressed and released, make four steps and so four ticks. The release of
    // button 2 is not heard.
    for (const int button : {0, 2})
        for (const bool down : {true, false}) {
            Input::SetButton(button, down);
            Loop::Step();
        }
    host->GetNode()->SetActive(false);
    EXPECT_EQ(host->heard, "start down up down leave");
    EXPECT_EQ(host->ticks, 4);
    EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(Frame, ADragMovesTheCameraOnlyBeyondAHundredPixels) {
    struct Host : GameBase {
        void OnMouseDown() override { DragCameraMouseDown(); }
        void OnMouseUp() override { DragCameraMouseUp(); }
    };
    Global::UI::Panel().LoadScene("Exit", false);
    Loop::Step();
    Node::Create("Game")->Add<Host>();
    const Ref<Node> camera = Camera::CreateMain()->GetNode();
    ::Run(GAME_MODE::SCENARIO)->SetCamera(camera);
    // Gives the change within a single step, so each expectation below is the movement of one
    // frame.
    const auto movedAt = [&](float pointerX) {
        const float before = camera->WorldPosition().x;
        Input::MovePointer({pointerX, 300});
        Loop::Step();
        return camera->WorldPosition().x - before;
    };

    movedAt(600);
    Input::SetButton(0, true);
    movedAt(600);
    // Pressed at 600, a pointer at 500 is exactly 100 away and moves nothing. At 499 and at 701 it
    // is 101 away, and the camera moves 0.4 against the pointer's side.
    EXPECT_EQ(movedAt(500), 0);
    EXPECT_NEAR(movedAt(499), 0.4, 0.001);
    EXPECT_NEAR(movedAt(701), -0.4, 0.001);
    Input::SetButton(0, false);
    EXPECT_EQ(movedAt(400), 0);
}

TEST_F(Frame, TheTermsNeedBothTicksAnewAtEachOpening) {
    App::UI::Panel& panels = Global::UI::Panel();
    panels.ShowPanel(UI_PANEL::TERMS_PANEL);
    Click("GOTerms1ChkBtnGrp");
    Click("GOTerms2ChkBtnGrp");
    // Both ticks together bring up the enabled button.
    EXPECT_TRUE(IsShown("buttonAble"));
    Click("GOTerms2InfoBtnGrp");
    EXPECT_EQ(dynamic_cast<RecordedDevice&>(Device::Inst()).openedUrls,
              Texts{"https://lanternfolk.example/en/privacy"});
    panels.End(UI_PANEL::TERMS_PANEL);
    Loop::Run(1);

    panels.ShowPanel(UI_PANEL::TERMS_PANEL);
    // The ticks of the first opening are gone: confirming with none and then with one must not
    // load a scene.
    Click("GOConfirmBtn");
    Click("GOTerms1ChkBtnGrp");
    Click("GOConfirmBtn");
    EXPECT_FALSE(Scenes::IsLoading());
    Click("GOTerms2ChkBtnGrp");
    Click("GOConfirmBtn");
    EXPECT_TRUE(Scenes::IsLoading());
    Settle();
    EXPECT_EQ(Sent("_push_key_set", {}).size(), 1u);
}

TEST_F(Frame, TheLinkDialogSendsItsRequestOnce) {
    const auto request = Make<App::Net::PlatformAuthLink::Req>();
    request->authType = 3;
    request->userId = "friend";
    Instantiate("UI/Common/AuthPanel", Global::UI::Panel().UIRoot())
        ->Get<AuthPanel>()
        ->Init(UI_PANEL::NONE, {AuthPanel::Opening{request}});
    Click("GOYesBtnGrp");
    // The second press must not send the request again.
    Click("GOYesBtnGrp");
    Settle();
    EXPECT_EQ(Sent("_platform_auth_link", {"userId", "apply"}), Texts{"friend 1"});
}

TEST_F(Frame, TheCheatPanelChangesOnlyThisClient) {
    Global::UI::Panel().ShowPanel(UI_PANEL::CHAET_PANEL);
    Global::UI::Panel().As<CheatPanel>(UI_PANEL::CHAET_PANEL)->AddBox("101", "5");
    Click("SendBtn");
    Loop::Run(1);
    // Sending leaves the panel open; only the close button ends it. The box is in the client's
    // inventory but not in the account fetched from the server.
    EXPECT_TRUE(Global::UI::Panel().IsOpen(UI_PANEL::CHAET_PANEL));
    EXPECT_TRUE(Global::Data::User().BoxInven().Contains(101));
    EXPECT_FALSE(FetchAccount()->boxInven.Contains(101));
    Click("CloseBtn");
    Loop::Run(1);
    EXPECT_FALSE(Global::UI::Panel().IsOpen(UI_PANEL::CHAET_PANEL));
}

TEST_F(Frame, TheFrameRateLabelCreepsTowardsTheTrueRate) {
    const Ref<Label> label = Node::Create("Rate")->Add<Label>();
    label->GetNode()->Add<FPS>();
    Loop::Run(0.6);
    EXPECT_EQ(label->GetText(), "60fps");
    // Thirty seconds of frames of 0.1 each, since the label nears the true rate only step by step.
    for (int frame = 0; frame < 300; ++frame) Loop::Step(0.1f);
    EXPECT_EQ(label->GetText(), "10fps");
}

TEST(MainTitle, ItsPictureCoversEveryScreen) {
    // The width does not follow from the shape alone: 1920 by 1080 needs 1440, while 1280 by 720
    // and 960 by 540, of the same shape, need 1280.
    const std::pair<Vec2, float> CASES[] = {{{2400, 1080}, 1600}, {{1480, 720}, 1480}, {{1920, 1080}, 1440},
                                            {{1600, 1200}, 1280}, {{1280, 720}, 1280}, {{960, 540}, 1280}};
    for (const auto& [screen, width] : CASES) EXPECT_NEAR(MainTitle::BackgroundWidth(screen, 1480), width, 0.01);
}
