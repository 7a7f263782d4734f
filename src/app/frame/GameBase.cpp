/*
 * Runs what the game scenes share. OnStart launches Run, which prepares the scene once and then
 * ticks every frame until OnDisable clears _run. Input is handled apart from that in OnFrame, so
 * it works even where Run gives up at once. Derived scenes fill in the empty hooks and call the
 * camera drag themselves.
 */
#include "app/frame/GameBase.h"

#include "app/frame/GameManager.h"
#include "app/tools/VornConsole.h"
#include "battle/managers/Battle.h"
#include "core/Global.h"
#include "core/enums/STORY_MAP.h"
#include "core/scene/Scene.h"
#include "engine/audio/Sound.h"
#include "engine/base/Time.h"
#include "engine/content/Scenes.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Touch.h"
#include "model/user/User.h"
#include "platform/CPlatform.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

DESCRIBE(GameBase) {
    FIELD(Sound);
}

void GameBase::OnStart() {
    Start(Run());
}

Routine GameBase::Run() {
    constexpr int FIRST_EXPIRY_CHECK = 300, EXPIRY_CHECK_INTERVAL = 30;

    // A window that opens once the next scene has been asked for would stand over that.
    _run = Table::Loaded() && !Scenes::IsLoading();
    if (!_run) co_return;

    InitAudio();
    Global::Data::User().ResetEvent();
    Global::Pool::Reset();
    MakePoolRoots();
    Global::Platform().Ads = GameManager::Inst()->Ads();
    Global::Platform().IAP = GameManager::Inst()->IAP();
    // Comes last, so that the scene's own start finds the pool roots, the ads and the store in
    // place.
    OnGameStart();

    // With a start at 1000 the first check comes at 1301, as the comparison is strict, and the
    // next at 1332.
    int64_t nextCheck = Global::Utils().Secs() + FIRST_EXPIRY_CHECK;
    while (_run) {
        Guard("GameBase", [&] {
            // While the next scene loads, the tick rests but the expiry check goes on.
            if (!Scenes::IsLoading()) OnGameTick(Time::Delta());
            if (const int64_t now = Global::Utils().Secs(); nextCheck < now) {
                nextCheck = now + EXPIRY_CHECK_INTERVAL;
                GameManager::Inst()->GoPool()->CheckExpireObject();
            }
        });
        co_await Wait::Frame();
    }
}

void GameBase::MakePoolRoots() {
    App::Manager::Scene& scene = Global::Manager::Scene();
    scene.UiPool = Node::Create("__ui_pool");
    scene.GoLocal = Node::Create("__go_local");
    // The first two roots are made anew for each scene. This one belongs to the manager, whose
    // node is persistent, so what is pooled there outlasts the scene.
    scene.GoPool = GameManager::Inst()->GoPool()->GetNode();
}

void GameBase::InitAudio() {
    constexpr int MUSIC_OF_LAST_PLANET = 10021;
    if (Sound == 0) return;
    if (Scenes::ActiveName() == "Planet" && Global::Data::User().CurrentMapID() == App::Enum::LAST_MAP)
        Sound = MUSIC_OF_LAST_PLANET;
    bgPlay = GameManager::Inst()->PlayBGM(Sound);
}

void GameBase::OnFrame() {
    if (IsPressed()) OnMouseDown();
    if (Input::WentUp(0)) OnMouseUp();
    StepBackKey();
    GameBaseUpdate();
}

// What a button, a window or a cover takes is not meant for the field behind it.
bool GameBase::IsPressed() {
    // The first button asks whether its touch was taken, the other two what lies under the
    // pointer.
    if (Input::WentDown(0)) return !Touch::IsTaken();
    return (Input::WentDown(1) || Input::WentDown(2)) && !Touch::IsCovered(Input::Pointer());
}

// An open log lies above all screens.
void GameBase::StepBackKey() {
    const Ref<GameManager> manager = GameManager::Inst();
    const Ref<VornConsole> log = manager ? manager->GetNode()->Get<VornConsole>() : nullptr;
    // When the log takes the key, the scene's own handling rests for this frame, so one press does
    // not act on both.
    if (!log || !log->TakesBackKey() || !Input::WentDown(Key::ESCAPE)) return backKey.Step();
    backKey.Rest();
}

void GameBase::OnDisable() {
    _run = false;
    OnLeave();
}

void GameBase::DragCameraMouseDown() {
    // A drag that is already running is not started twice.
    if (Global::UI::Panel().RageEvnet() >= 1 || IEMoveBackground) return;
    IEMoveBackground = Start(MoveBackground());
}

void GameBase::DragCameraMouseUp() {
    // press is set only once MoveBackground runs, so a release without a drag, or a second
    // release, does nothing.
    if (!std::exchange(press, false)) return;
    IECancleBackground = Start(CancleBackground());
    IEMoveBackground.Stop();
}

// Like a stick, not like a sheet: the camera goes on moving while the pointer stays away from where it went down.
Routine GameBase::MoveBackground() {
    constexpr float DEAD_PIXELS = 100, STEP = 0.4f;
    press = true;
    IECancleBackground.Stop();
    const float pressX = Input::Pointer().x;
    while (true) {
        // The distance decides only the direction, not the speed: pressed at 400, the camera rests
        // up to 500 and from 501 on moves by -0.4 each frame.
        if (const float moved = Input::Pointer().x - pressX; std::abs(moved) > DEAD_PIXELS)
            Global::Manager::Battle().Now()->DragMoveCamera(moved > 0 ? -STEP : STEP);
        co_await Wait::Frame();
    }
}

Routine GameBase::CancleBackground() {
    co_await Wait::Seconds(0.5);
}
