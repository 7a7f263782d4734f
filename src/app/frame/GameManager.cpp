/*
 * Holds the one manager that outlasts the scenes, with the object pool, the music, the ads, the
 * store and the captured log. Its frame drives ApiTrans and with it the reloading of the account.
 * Reload only notes the wish, OnFrame sends the request, and OnAccountRecv replaces the user's
 * data and enters the game again. The field reload carries this state from NONE through WANTED and
 * ASKED back to NONE.
 */
#include "app/frame/GameManager.h"

#include "app/frame/AccountRequest.h"
#include "app/frame/Locator.h"
#include "app/tools/VornConsole.h"
#include "battle/managers/Battle.h"
#include "core/Global.h"
#include "core/links/Application.h"
#include "core/scene/Resource.h"
#include "core/settings/GameOption.h"
#include "core/settings/Settings.h"
#include "engine/audio/Sound.h"
#include "engine/base/Numbers.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/protocol/Result.h"
#include "platform/CPlatform.h"
#include "platform/GamePlatform.h"
#include "platform/outside/GameServices.h"
#include "screens/title/EnterGame.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/EffectSound.h"

using namespace App;

DESCRIBE(GameManager) {}
DESCRIBE(GameManager::CPool) {}

namespace {

constexpr int IDLE_SECONDS = 300;

// The party level from which each of the store's achievements is earned.
constexpr int ACHIEVEMENT_LEVELS[] = {3, 5, 7, 10, 15};

struct TheManager {
    Lease<GameManager> instance;
};

// Frees at most one direct child per call, the one unused for longest, and one more in each group
// of effects.
void FreeLongestIdle(const Node& root) {
    Ref<Node> oldest;
    // The limit moves back with each older find. At 1000 it begins at 699, so an object last used
    // at 699 may go and one used at 700 stays.
    int64_t oldestAccess = Global::Utils().Secs() - IDLE_SECONDS - 1;
    for (const Ref<Node>& child : root.Children()) {
        // The name counts up to the first slash, so "Effects" and "Effects/Fire" are both searched
        // as groups.
        if (child->Name().substr(0, child->Name().find('/')) == "Effects") {
            FreeLongestIdle(*child);
            continue;
        }
        const auto id = child->Get<Manager::Resource::ObjectID>();
        // Passes over what is in use, what carries no ObjectID and what was used more recently
        // than the best so far.
        if (child->IsActive() || !id || id->AccessTime > oldestAccess) continue;
        oldest = child;
        oldestAccess = id->AccessTime;
    }
    // What the resource manager does not take back is destroyed here.
    if (oldest && !Global::Manager::Resource().Release(oldest, true)) oldest->Destroy();
}

}  // namespace

void GameManager::CPool::CheckExpireObject() {
    FreeLongestIdle(*GetNode());
}

Ref<GameManager> GameManager::Inst() {
    return Service<TheManager>().instance;
}

void GameManager::OnCreate() {
    // A second manager, for instance from a scene that brings its own, removes its node and leaves
    // the first untouched.
    if (Inst()) return GetNode()->Destroy();
    Service<TheManager>().instance = Ref(this);
    GetNode()->persistent = true;
    Global::Start();
    LoadLog();
}

void GameManager::OnEnable() {
    Log::Listeners().Add(On(this, &GameManager::HandleLog));
}

void GameManager::OnDisable() {
    Log::Listeners().Remove(On(this, &GameManager::HandleLog));
}

void GameManager::OnStart() {
    _poolGo = Node::Create("_go_pool", GetNode())->Add<CPool>();
    ads = GetNode()->Add<::Platform::Ads>();
    EffectSound::Inst();
}

void GameManager::OnFrame() {
    // Stands before Work, so the request is already queued when this frame's work begins.
    // AskForAccount moves the state on, so it is sent once.
    if (reload == Loading::WANTED) AskForAccount();
    ApiTrans::Inst().Work();
    if (ApiTrans::Inst().IsTerminated()) reload = Loading::NONE;  // the way on leads through the start
}

void GameManager::OnQuit() {
    SaveLog();
}

void GameManager::HandleLog(const std::string& message, const std::string& stack, LogType type) {
    LogList.Add(message, stack, type);
}

void GameManager::ShowLog() {
    GetNode()->GetOrAdd<VornConsole>()->SetButton();
}

Ref<Platform::Ads> GameManager::Ads() const {
    return ads.As<::Platform::Ads>();
}

Ref<Platform::IAPBase> GameManager::IAP() {
    // Made at the first request, unlike the ads, which OnStart creates.
    if (!iap) iap = ::Platform::IAPBase::CreateForMarket(GetNode());
    return iap.As<::Platform::IAPBase>();
}

GamePlatform& GameManager::Platform() {
    return *GamePlatform::Inst();
}

Ref<Sound> GameManager::PlayBGM(int id) {
    if (!bgPlay) bgPlay = GetNode()->Add<Sound>();
    // The same id does not begin again from the start, so scenes that share their music pass it on
    // unbroken.
    if (std::exchange(now, id) == id) return bgPlay;

    bgPlay->SetClip(Table::Clip(id));
    bgPlay->loop = true;
    bgPlay->pitch = 1;
    bgPlay->SetVolume(1);  // a ride that was left in its middle had turned it down
    // With music switched off the clip is still set and its id remembered, so StartBGM can play it
    // later.
    GameOption::Bgm() ? bgPlay->Play() : bgPlay->Stop();
    return bgPlay;
}

void GameManager::StopBGM() {
    if (bgPlay) bgPlay->Stop();
}

void GameManager::StartBGM() {
    // Clears the id before passing it on; otherwise PlayBGM would take it for the music already
    // playing and return early.
    if (now != 0) PlayBGM(std::exchange(now, 0));
}

void GameManager::EndBGM() {
    // Forgets the id, so a later StartBGM does nothing. StopBGM alone keeps it.
    now = 0;
    StopBGM();
}

int GameManager::ScenarioEndDelay() {
    if (!scenarioEndDelay)
        scenarioEndDelay = ToInt(Table::ConstOr("Scenario_End_Delay", Core::Application::USUAL_END_DELAY));
    return *scenarioEndDelay;
}

void GameManager::Reload() {
    // In both cases the game goes through its start, which loads the account anyway.
    const bool startsAnew = ApiTrans::Inst().IsTerminated() || Global::UI::Panel().SceneName() == "Logo";
    if (IsReloading() || startsAnew || !Global::Data::User().IsLoaded()) return;
    reload = Loading::WANTED;
    tellsReload = false;
}

void GameManager::ReloadAndTell() {
    if (IsReloading()) return;
    Reload();
    // Must follow Reload, which sets it to false.
    tellsReload = true;
}

// The reports leave ahead of the request, so the account that comes holds what was bought a moment ago. The battle
// stands: what it earned from now on, the account would lack.
void GameManager::AskForAccount() {
    // Set first, so that the next frame does not ask again.
    reload = Loading::ASKED;
    Guard("Reload", [] { Core::RunningBattle::Inst().Pause(Core::Pauser::GAME); });
    ApiTrans::Inst().Reconnect();
    reports.TellAll();
    ApiTrans::Inst().PushSync(MakeAccountRequest(), On(this, &GameManager::OnAccountRecv));
}

void GameManager::OnAccountRecv(const std::string& result, const std::string& reply, const Ref<Net::ReqBase>&) {
    if (!IsReloading()) return;  // the line has ended meanwhile, and the start loads the account
    reload = Loading::NONE;
    UI::Panel& panel = Global::UI::Panel();
    const std::string news = tellsReload ? Util::UIText("UI_RELOADED") : "";
    // Tells in the error how far it came: 0 for the result and its decoding, 1 for the reset, 2
    // for the new account, 3 for the season, 4 for entering. A failing Init is named
    // "OnAccountRecv.2".
    int step = 0;
    try {
        if (result != Net::Result::SUCCESS) throw GameError(result);
        const auto ack = NJson::Decode<Net::AccountGet::Ack>(reply);
        ++step;
        Global::Data::User().Reset();
        ++step;
        Global::Data::User().Init(ack->account);
        ++step;
        Global::Data::Guild().Season = ack->season;
        ++step;
        EnterGame();
        panel.ConfirmIAP(panel.SceneName(), news);  // also on the map and in bed
    } catch (const std::exception& error) {
        ApiTrans::Inst().QuitByServer(Text::Format("OnAccountRecv.{0}", step), error);
    }
}

void GameManager::CompleteGoogleAchievement(int partyLv) {
    // Counts the levels reached: at 7 it is 3, so the third id is reported; below 3 it is 0 and
    // nothing is. Only the highest one is sent, and none if the settings list too few ids.
    const auto reached = std::ranges::upper_bound(ACHIEVEMENT_LEVELS, partyLv) - std::begin(ACHIEVEMENT_LEVELS);
    const std::vector<std::string>& ids = Global::Settings().achievementIds;
    if (reached == 0 || reached > std::ssize(ids) || !GamePlatform::IfMade()) return;
    ::Platform::GameServices::Inst().ReportProgress(ids[reached - 1], 100, nullptr);
}
