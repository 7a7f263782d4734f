/*
 * Does the background work of a scene. OnStart launches the routine Run, which registers the scene
 * and then loops at intervals of TICK_SECONDS, moving the transfer queue on and calling Tick,
 * until OnDisable clears _run. Focus changes share Global::Info().OffPauseTime, the second at
 * which the game was left, or 0 while it is in use. PassTime measures against lastTick how much
 * real time the account has to catch up with.
 */
#include "app/frame/SceneLoader.h"

#include "app/frame/GameManager.h"
#include "core/Global.h"
#include "engine/base/Time.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Pictures.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "net/connection/TransQueue.h"
#include "tables/Tables.h"
#include "ui/panels/Panel.h"

DESCRIBE(SceneLoader) {}

namespace {

constexpr float ZOOM = 5.5f;
constexpr double TICK_SECONDS = 0.02, TICK_SECONDS_AWAY = 1;
constexpr float FIRST_FLUSH = 10, FLUSH_INTERVAL = 60;

bool IsPlaying() {
    return Table::Loaded() && Global::Data::User().IsLoaded();
}

}  // namespace

void SceneLoader::OnCreate() {
    Pictures::UnloadUnused();
    AdjustCameraScale();
}

void SceneLoader::AdjustCameraScale() {
    Global::Info().Zoom = ZOOM;
    if (const Ref<Camera> camera = Camera::Main()) camera->SetOrthographicSize(ZOOM);
}

void SceneLoader::OnStart() {
    Start(Run());
}

void SceneLoader::OnFrame() {
    // Keeps the time of the frame before, so that deltaTime, asked after this, spans a whole
    // frame.
    prevRealTime = std::exchange(thisRealTime, Time::Real());
}

float SceneLoader::deltaTime() const {
    // At a scale of 2 a delta of 0.04 gives 0.02 real seconds. At 0 there is nothing to divide by,
    // so the real clock answers.
    return Time::Scale() > 0 ? Time::Delta() / Time::Scale() : static_cast<float>(Time::Real() - prevRealTime);
}

Routine SceneLoader::Run() {
    // Must precede Register, which may call OnFocus and so PassTime: with lastTick still 0 the
    // clock's whole reading would count as absence.
    lastTick = Time::Real();
    _run = Register();
    flushTime = FIRST_FLUSH;
    while (_run) {
        App::Net::TransQueue::Inst().Next();
        Guard("SceneLoader", [this] { Tick(); });
        // Frames are running, so the game is back, whether or not anybody said so.
        if (Global::Info().OffPauseTime >= 1) {
            co_await Wait::Seconds(TICK_SECONDS_AWAY);
            // If the focus has been reported during the wait, OffPauseTime is 0 again and this
            // call only passes time.
            Guard("SceneLoader", [this] { OnFocus(true); });
        }
        co_await Wait::Seconds(TICK_SECONDS);
    }
}

// The window keeps the screen awake by itself.
bool SceneLoader::Register() {
    App::Manager::Scene& scene = Global::Manager::Scene();
    scene.Time = Ref(this);
    if (!scene.SetNow(Scenes::ActiveName())) return false;

    scene.UiPool = Node::Create("__ui_pool");
    Global::UI::Panel().InitCameraBlur();
    if (Global::UI::Panel().IsStageScene()) OnFocus(true);
    return true;
}

void SceneLoader::Tick() {
    if ((flushTime -= Time::Delta()) <= 0) {
        // Starts over even when nobody is playing yet; the next try then comes a full interval
        // later.
        flushTime = FLUSH_INTERVAL;
        if (IsPlaying()) Global::Data::User().RegisterNotification(false);
    }
    PassTime();
    GameManager::Inst()->reports.CheckSkillLvUp();
    GameManager::Inst()->reports.CheckPcLevelUp();
}

void SceneLoader::PassTime() {
    App::Data::User& user = Global::Data::User();
    const double now = Time::Real();
    // Ticks 0.02 seconds apart go to UpdateTime; a gap of 30 seconds goes to CoolDown in one
    // piece, and only with an account loaded.
    const double passed = now - std::exchange(lastTick, now);
    if (passed < 1)
        user.UpdateTime(static_cast<float>(passed));
    else if (IsPlaying())
        user.CoolDown(passed);
}

void SceneLoader::OnFocus(bool gained) {
    if (IsPlaying()) gained ? OnFocusBack() : OnFocusLost();
}

void SceneLoader::OnFocusLost() {
    Global::Info().OffPauseTime = Global::Utils().Secs();
    Guard("SaveLog", [] { GameManager::Inst()->SaveLog(); });
    GameManager::Inst()->reports.TellAll();
    Global::Data::User().RegisterNotification(false);
}

void SceneLoader::OnFocusBack() {
    PassTime();  // a long absence ends this scene before its next tick
    // Taking the value out makes one absence count once. With a limit of 600, 599 seconds away
    // change nothing and 600 bring a reload.
    const int64_t lostAt = std::exchange(Global::Info().OffPauseTime, 0);
    if (lostAt == 0 || Global::Utils().Secs() - lostAt < Global::Notifier().OffLimitTime()) return;
    GameManager::Inst()->Reload();
}
