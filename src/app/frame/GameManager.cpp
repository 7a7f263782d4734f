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
#include "engine/base/Time.h"
#include "model/social/Guild.h"
#include "model/user/GoldReport.h"
#include "model/user/User.h"
#include "modes/pvp/PvP.h"
#include "modes/stage/StageMode.h"
#include "net/connection/ApiTrans.h"
#include "net/connection/Ask.h"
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

constexpr double GATHER_SECONDS = 2;
constexpr int IDLE_SECONDS = 300;

// The party level from which each of the store's achievements is earned.
constexpr int ACHIEVEMENT_LEVELS[] = {3, 5, 7, 10, 15};

struct TheManager {
    Lease<GameManager> instance;
};

void FreeLongestIdle(const Node& root) {
    Ref<Node> oldest;
    int64_t oldestAccess = Global::Utils().Secs() - IDLE_SECONDS - 1;
    for (const Ref<Node>& child : root.Children()) {
        if (child->Name().substr(0, child->Name().find('/')) == "Effects") {
            FreeLongestIdle(*child);
            continue;
        }
        const auto id = child->Get<Manager::Resource::ObjectID>();
        if (child->IsActive() || !id || id->AccessTime > oldestAccess) continue;
        oldest = child;
        oldestAccess = id->AccessTime;
    }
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
    ApiTrans::Inst().Work();
    if (ApiTrans::Inst().IsTerminated()) {  // the way on leads through the start, which loads the account
        reload = Loading::NONE;
        tellsReload = false;
    }
    if (reload == Loading::WANTED) AskForAccount();
    if (reload == Loading::ASKED && !Global::UI::Panel().IsOpen(Enum::UI_PANEL::SMALL_CONNECTING_PANEL))
        Global::UI::Panel().ShowSmallConnectingPanel();  // another request has ended its own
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
    if (!iap) iap = ::Platform::IAPBase::CreateForMarket(GetNode());
    return iap.As<::Platform::IAPBase>();
}

GamePlatform& GameManager::Platform() {
    return *GamePlatform::Inst();
}

Ref<Sound> GameManager::PlayBGM(int id) {
    if (!bgPlay) bgPlay = GetNode()->Add<Sound>();
    if (std::exchange(now, id) == id) return bgPlay;

    bgPlay->SetClip(Table::Clip(id));
    bgPlay->loop = true;
    bgPlay->pitch = 1;
    bgPlay->SetVolume(1);  // a ride that was left in its middle had turned it down
    GameOption::Bgm() ? bgPlay->Play() : bgPlay->Stop();
    return bgPlay;
}

void GameManager::StopBGM() {
    if (bgPlay) bgPlay->Stop();
}

void GameManager::StartBGM() {
    if (now != 0) PlayBGM(std::exchange(now, 0));
}

void GameManager::EndBGM() {
    now = 0;
    StopBGM();
}

int GameManager::ScenarioEndDelay() {
    if (!scenarioEndDelay)
        scenarioEndDelay = ToInt(Table::ConstOr("Scenario_End_Delay", Core::Application::USUAL_END_DELAY));
    return *scenarioEndDelay;
}

void GameManager::OnSkillLvUp(int idx, int skill, int kind, int level) {
    skillUpLast = Time::Real();
    if (skillReq && skillReq->idx == idx && skillReq->skill == skill && skillReq->kind == kind) {
        skillReq->after = level;
        return;
    }
    SendSkillLvUp();
    skillReq = Make<Net::PcSkillLevelUp::Req>(idx, skill, kind, level);
}

void GameManager::CheckSkillLvUp() {
    if (Time::Real() - skillUpLast >= GATHER_SECONDS) SendSkillLvUp();
}

void GameManager::SendSkillLvUp() {
    if (skillReq) Ask<Net::PcSkillLevelUp>(std::exchange(skillReq, nullptr), nullptr, Net::TakeBack);
}

void GameManager::SendParty() {
    if (const auto road = Global::Manager::Battle().Now().As<Game::StageMode>()) road->ReportParty();
}

void GameManager::OnPcLevelUp() {
    levelUpLast = Time::Real();
}

void GameManager::CheckPcLevelUp() {
    if (!levelUpLast || Time::Real() - *levelUpLast < GATHER_SECONDS) return;
    const Ref<Game::GameMode> mode = Global::Manager::Battle().Now();
    if (mode->Mode() != Enum::GAME_MODE::SCENARIO && mode->Mode() != Enum::GAME_MODE::PLANET) return;
    const bool isSent = Guard("CheckPcLevelUp", [&] { mode->SyncForGolds(true); });
    if (isSent && Net::AssetApplyGold::Inst().actions.empty()) levelUpLast.reset();  // else the last one was just now
}

void GameManager::Reload() {
    const bool startsAnew = ApiTrans::Inst().IsTerminated() || Global::UI::Panel().SceneName() == "Logo";
    if (Global::Data::User().IsLoaded() && !startsAnew && reload == Loading::NONE) reload = Loading::WANTED;
}

void GameManager::ReloadAndTell() {
    Reload();
    tellsReload = IsReloading();
}

void GameManager::ReturnAfterAbsence() {
    reload = Loading::NONE;  // an account that was asked for before would come late
    Reload();
    if (IsReloading()) AskForAccount();  // before the old line brings an absence that nobody hears of
}

// The reports leave ahead of the request, so the account that comes holds what was bought a moment ago. From then on
// nothing more is earned that it would lack.
void GameManager::AskForAccount() {
    reload = Loading::ASKED;
    Guard("Reload", [&] {
        Core::RunningBattle::Inst().Pause(Core::Pauser::GAME);
        const bool tells = tellsReload;
        ApiTrans::Inst().Reconnect();
        tellsReload = tells;  // what that drops is no news
        if (const auto duel = Global::Manager::Battle().Now().As<Game::PvP>()) duel->Leave();
        SendReports();
    });
    ApiTrans::Inst().Push(MakeAccountRequest(), On(this, &GameManager::OnAccountRecv));
}

void GameManager::SendReports() {
    SendSkillLvUp();
    SendParty();
    Data::GoldReport::Send(Data::GoldReport::Take());
}

// The answer that was lost may have been to a payment, also on the map and in bed.
void GameManager::TellOfReload(const std::string& news) {
    UI::Panel& panel = Global::UI::Panel();
    panel.ConfirmIAP(panel.SceneName(), news);
}

void GameManager::OnAccountRecv(const std::string& result, const std::string& reply, const Ref<Net::ReqBase>&) {
    if (reload != Loading::ASKED) return;  // the line was cut on purpose meanwhile, and the account is asked for again
    reload = Loading::NONE;
    const std::string news = std::exchange(tellsReload, false) ? Util::UIText("UI_RELOADED") : "";
    Global::UI::Panel().EndSmallConnectingPanel();
    int step = 0;
    try {
        if (result != Net::Result::SUCCESS) throw GameError(result);
        const auto ack = NJson::Decode<Net::AccountGet::Ack>(reply);
        ++step;
        skillReq = nullptr;  // what came after the last report, and is not in this account
        Data::User& user = Global::Data::User();
        const auto knownHeroes = user.data->characters;
        user.Reset();
        ++step;
        user.Init(ack->account);
        // Whose joining was in an answer that got lost comes along now.
        for (const int64_t hero : ack->account->characters.Keys())
            if (!knownHeroes.Contains(hero)) user.AddPartyUnit(static_cast<int>(hero));
        ++step;
        Global::Data::Guild().Season = ack->season;
        ++step;
        EnterGame();
        TellOfReload(news);
    } catch (const std::exception& error) {
        ApiTrans::Inst().QuitByServer(Text::Format("OnAccountRecv.{0}", step), error);
    }
}

void GameManager::CompleteGoogleAchievement(int partyLv) {
    const auto reached = std::ranges::upper_bound(ACHIEVEMENT_LEVELS, partyLv) - std::begin(ACHIEVEMENT_LEVELS);
    const std::vector<std::string>& ids = Global::Settings().achievementIds;
    if (reached == 0 || reached > std::ssize(ids) || !GamePlatform::IfMade()) return;
    ::Platform::GameServices::Inst().ReportProgress(ids[reached - 1], 100, nullptr);
}
