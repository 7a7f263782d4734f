/*
 * Leads the title from step to step, mostly through callbacks, each starting the next. Connecting
 * and loading tables are routines, so that the title goes on being drawn while they wait. After
 * the sign-in two branches run independently, and each raises a flag; OnFrame polls both and asks
 * for the account when they are up. The account may force the tables to be loaded again in another
 * language before its data is taken. Errors that stop the start mostly end in a popup for
 * quitting, while failures of the store branch are passed over.
 */
#include "app/startup/AppMain.h"

#include <thread>

#include "app/frame/AccountRequest.h"
#include "app/frame/GameManager.h"
#include "core/Global.h"
#include "core/log/AppLogger.h"
#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Label.h"
#include "engine/scene/Loop.h"
#include "engine/system/Device.h"
#include "engine/widgets/Input.h"
#include "model/rules/Fevers.h"
#include "model/social/Guild.h"
#include "model/social/Ranking.h"
#include "model/user/User.h"
#include "net/operations/Events.h"
#include "net/operations/Mail.h"
#include "platform/GamePlatform.h"
#include "platform/Popups.h"
#include "platform/manager/AccountLinks.h"
#include "platform/manager/VRELManager.h"
#include "platform/store/OpenReceipts.h"
#include "tables/Manager.h"
#include "tables/rows/CLanguage.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

using namespace App;
using Enum::POPUP_STATE;
using Enum::TABLE_LOAD;
namespace Popups = Platform::Popups;

DESCRIBE(AppMain) {}

namespace {

// How far the title's bar is filled.
enum Step {
    TITLE = 1,
    AD_ID_ASKED = 5,
    CONNECTING = 8,
    CONNECTED,
    TABLES_FETCHED,
    TABLES_LISTED,
    TABLES_READ,
    SIGNING_IN,
    ACCOUNT_ASKED,
    // The steps from CONNECTING on count 8, 9, 10 and so forth, which makes ACCOUNT_ASKED 14 and
    // the bar full at that step.
    TOTAL = ACCOUNT_ASKED,
    STUCK = 99
};

// The second time runs after the first: the popup comes after 30 counted seconds, and the client
// quits after 40 if it is still waiting.
constexpr float SECONDS_TO_CONNECT = 30, SECONDS_TO_READ_THE_FAILURE = 10;

void Show(Step step) {
    Global::UI::Panel().ShowTitleProcess(step, TOTAL);
}

// As much of the load as one frame has room for: by the clock in a window, else by a count, which repeats.
bool StepTables(const Routine& load) {
    constexpr double BUDGET_SECONDS = 0.06;  // little moves on the title, and a slow machine draws it slowly
    constexpr int BUDGET_STEPS = 32;
    const double deadline = Time::Machine() + BUDGET_SECONDS;
    constexpr double NO_WORK_SECONDS = 2e-5;  // the step found that a download goes on
    for (int steps = 0; Time::FollowsDevice() ? Time::Machine() < deadline : steps < BUDGET_STEPS; ++steps) {
        const TABLE_LOAD before = Table::Manager::Inst().State();
        const double start = Time::Machine();
        // False means that the load has ended, not that it succeeded; LoadTables asks
        // Table::Loaded() for that.
        if (!load.Step()) return false;
        // A change of state ends the frame's share early, so that LoadTables sees each state and
        // can show its step on the bar.
        if (Table::Manager::Inst().State() != before) break;
        // A step shorter than 20 microseconds had nothing to do. The short sleep keeps the loop
        // from spinning through the rest of its 0.06 s.
        if (Time::FollowsDevice() && Time::Machine() < start + NO_WORK_SECONDS)
            std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
    return true;
}

void UseLanguageOfTables() {
    // A language that the tables do not list leaves the font as it is; the labels take their texts
    // anew in either case.
    if (const auto language = Table::Reader().Language.Find(Global::Info().Language))
        Fonts::SetLanguageFont(language.Font());
    Label::TakeTextsAnew();
}

void NotePeriodPackages() {
    Global::Info().IsUsePeriodGoldFeverPackage = Data::IsRunning(Data::Fever::GOLD);
    Global::Info().IsUsePeriodMineFeverPackage = Data::IsRunning(Data::Fever::MINE);
}

}  // namespace

void AppMain::OnStart() {
    if (!Global::UI::Panel().IsActivePowerSavingMode()) Loop::SetFrameRate(60);
    ApiTrans::Inst().LastError.clear();  // one that came under the logos was not shown; the server will say it again
    Global::Data::User().Reset();        // after a lost connection: nobody plays until the account has come anew
    Global::Data::User().CancelReturnReservation();  // that one may be another's
    // Without a title there is nowhere to show progress, so the start ends here with the popup.
    if (!Guard("The title", [] { Global::UI::Panel().ShowTitle(); }))
        return Popups::ShowQuit(POPUP_STATE::ERROR, Util::UIText("UI_DAMAGED"));
    Show(TITLE);
    AppLogger::Info("The title stands after {0:F2} s", Time::Real());
    VRELManager::shared()->setServerId("GLOBAL");
    VRELManager::shared()->setup(On(this, &AppMain::onVRELManagerSetup));
}

void AppMain::onVRELManagerSetup(bool success, Words message) {
    if (!success) return Popups::ShowQuit(POPUP_STATE::ERROR, Util::UIText(message));
    GameConnectProcess();
}

void AppMain::GameConnectProcess() {
    // When the tables are still loaded from an earlier start, the id is not asked for and
    // trackingEnable keeps its value.
    if (!Table::Loaded()) {
        // The answer may come after this component is gone, hence the lease: the member is written
        // only while it lives, the global id in any case. Without tracking the id is left empty.
        Device::Inst().RequestAdvertisingId([self = Lease(this)](Words id, bool tracking, Words) {
            if (self) self->trackingEnable = tracking;
            Global::Info().ADID = tracking ? id : "";
        });
        Show(AD_ID_ASKED);
    }
    ShowProgressText("UI_AppStart_CheckMaintenance");
    VRELManager::shared()->checkMaintenance(On(this, &AppMain::onVRELManagerCheckMaintenance));
}

// The connection is begun only after the maintenance check has succeeded.
void AppMain::onVRELManagerCheckMaintenance(bool success, Words message) {
    if (!success) return Popups::ShowQuit(POPUP_STATE::ERROR, Util::UIText(message));
    Start(TableConnectProcess());
}

Routine AppMain::TableConnectProcess() {
    co_await Wait::Frame();
    const Routine connecting = AwaitConnection();
    co_await connecting;
    // AwaitConnection also returns when the server has refused the client, so both the readiness
    // and the error have to be looked at before going on.
    if (!ApiTrans::Inst().IsReady() || !ApiTrans::Inst().LastError.empty()) co_return;
    Global::UI::Panel().ShowTitleLogo();
    Show(CONNECTED);

    if (!Table::Loaded()) {
        const Routine loading = LoadTables();
        co_await loading;
    }
    // LoadTables has already told the player of a failure, so nothing more is done here without
    // tables.
    if (Table::Loaded()) SignIn();
}

// The wait ends once the server has turned this client away: to try again would circle under that popup.
Routine AppMain::AwaitConnection() {
    ApiTrans& connection = ApiTrans::Inst();
    float waitTime = SECONDS_TO_CONNECT;
    bool bShowPanel = false;
    while (connection.LastError.empty()) {
        // Called on every pass, so the loop both starts the connection and keeps asking whether it
        // is ready.
        connection.Begin();
        Show(CONNECTING);
        if (connection.IsReady()) break;

        if (!Input::IsLeftAlone()) waitTime -= Time::Delta();  // else a failure's message leads back here
        // The exchange lets the failure be reported once, although waitTime stays below 0 in the
        // frames that follow.
        if (waitTime < 0 && !std::exchange(bShowPanel, true))
            connection.QuitByServer("AppMain", GameError("__connection_failed"));
        if (waitTime < -SECONDS_TO_READ_THE_FAILURE) Loop::Quit();
        co_await Wait::Frame();
    }
}

// Used for the first load and again for a change of language. It returns normally on failure too,
// after showing a popup, so callers must check Table::Loaded() before they use the tables.
Routine AppMain::LoadTables() {
    Table::Manager& store = Table::Manager::Inst();
    const Routine load = store.Init();
    // One share of the load for each frame; the state is read after each share, which is why
    // StepTables stops when it changes.
    while (StepTables(load)) {
        if (store.State() == TABLE_LOAD::TBL) Show(TABLES_FETCHED);
        if (store.State() == TABLE_LOAD::READY) Show(TABLES_LISTED);
        co_await Wait::Frame();
    }
    if (!Table::Loaded()) {
        Show(STUCK);
        // The message tells a failure to save the tables from other failures.
        Popups::ShowQuit(POPUP_STATE::ERROR,
                         Util::UIText(store.CouldSave() ? "UI_AppStart_TBLFailed" : "UI_NOT_SAVED"));
        co_return;
    }
    UseLanguageOfTables();
    co_await Wait::Seconds(0.5);
    Show(TABLES_READ);
}

void AppMain::SignIn() {
    Show(SIGNING_IN);
    ShowProgressText("UI_AppStart_VRELSigining");
    VRELManager::shared()->setGameLanguage();
    // Without tracking the sign-in is not begun, and the start ends at this popup.
    if (trackingEnable)
        VRELManager::shared()->signIn(On(this, &AppMain::onVRELManagerSignIn));
    else
        Popups::ShowQuit(POPUP_STATE::NORMAL, Util::UIText("UI_AD_TRACKING_ON_AOS"));
}

void AppMain::onVRELManagerShopSetup(bool success, Words message) {
    Show(SIGNING_IN);
    // A store that could not be set up skips the restore but still goes down the rest of the
    // branch, since OnFrame waits for the flag at its end.
    if (!success) return onIAPV4RestoreCB(false, message, {});
    VRELManager::shared()->shopRestore(On(this, &AppMain::onIAPV4RestoreCB));
}

void AppMain::onIAPV4RestoreCB(bool success, Words, const vrel::IAPV4::Receipts& receipts) {
    // An empty or failed restore leaves the user's existing list untouched.
    if (success && !receipts.empty()) Global::Data::User().restoreList = receipts;
    VRELManager::shared()->getRemotePush(On(this, &AppMain::onVRELManagerGetRemotePush));
}

void AppMain::onVRELManagerGetRemotePush(bool success, Words, const vrel::RemotePush& consent) {
    // When the consent could not be read, both push settings keep their earlier values.
    if (success) {
        Global::Info().IsGamePush = consent.isAgreeNotice;
        Global::Info().IsNightPush = consent.isAgreeNight;
    }
    // Raised whether or not the consent came; otherwise a failure here would hold up the account
    // for good.
    IsShopProcess = true;
}

// The two branches meet here.
void AppMain::OnFrame() {
    // The order of the tests matters: the exchange is reached only when both branches are done, so
    // the first such frame sends the request and later ones return.
    if (!IsShopProcess || !IsGameProcess || std::exchange(IsAccountProcess, true)) return;
    Show(ACCOUNT_ASKED);
    GameManager::Inst()->Platform().SetIsLogin(1);
    Send(MakeAccountRequest(), &AppMain::AccountGetResp);
}

void AppMain::AccountGetResp(Words result, Words reply, Request) {
    Global::Info().LastAccess = Global::Utils().ToLocalTime().Date();
    // Read throws on an empty reply; Send catches it, as it does an error result.
    const auto ack = Read<Net::AccountGet::Ack>(result, reply);
    const std::string& language = ack->account->option->_l;
    // A language that the tables do not know counts as fitting, because loading them again could
    // not provide it. The client then keeps its present language.
    const bool isSpoken = language == Global::Info().Language || !Table::Reader().Language.Contains(language);
    if (isSpoken) return TakeAccount(ack);
    // The routine goes on after this handler has returned, so it takes its own reference to the
    // account.
    Start(ChangeLanguage(ack));
}

// An account that was found on a new device: the login could not know which language had been chosen for it.
Routine AppMain::ChangeLanguage(Ref<Net::AccountGet::Ack> ack) {
    // Set before the load, because LoadTables picks the font by this language when it has
    // finished.
    Global::Info().Language = ack->account->option->_l;
    const Routine loading = LoadTables();
    co_await loading;
    if (!Table::Loaded()) co_return;
    VRELManager::shared()->setGameLanguage();
    TakeAccount(ack);
}

// The user is filled first; the links, the receipts and the requests for mail, rankings and events
// come after. Only the mail's reply leads the title on.
void AppMain::TakeAccount(const Ref<Net::AccountGet::Ack>& ack) {
    Global::Data::User().Init(ack->account);
    // An uid that is not a number is passed on as 0 instead of stopping the start.
    Platform::AccountLinks::UseAccount(TryParseInt64(ack->account->uid).value_or(0));
    Platform::OpenReceipts::Recall();
    Global::Data::Guild().Season = ack->season;
    NotePeriodPackages();

    Send(Make<Net::InBoxList::Req>(), &AppMain::InBoxGetResp);
    Global::Data::Ranking().GetMineTop();
    Global::Data::Ranking().GetCaveTop();
    // Pushed without Send, so this reply goes to EventResp and not through OnAuthException.
    ApiTrans::Inst().Push(Make<Net::EventGet::Req>(), ApiTrans::EventResp);
}

void AppMain::InBoxGetResp(Words result, Words reply, Request) {
    Global::Data::User().SetInBox(Read<Net::InBoxList::Ack>(result, reply));
    // The mail is taken from each reply, but the title is finished only after the first.
    if (std::exchange(IsLoadedScene, true)) return;
    Platform::AccountLinks::SendMissing();
    Global::UI::Panel().ShowTitleLoadEnd();
    Global::UI::Panel().ShowTitleTouchTheScreen();
    AppLogger::Info("Touch to start after {0:F2} s", Time::Real());
}

void AppMain::Send(Ref<Net::ReqBase> request, ReplyHandler handler) {
    const auto onReply = [this, handler](Words result, Words reply, Request sent) {
        try {
            // An error result throws before the handler is called, so handlers need not look for
            // one themselves.
            ApiTrans::IfErrorThrowException(result);
            (this->*handler)(result, reply, sent);
        } catch (const std::exception& ex) {
            OnAuthException(ex);
        }
    };
    ApiTrans::Inst().Push(std::move(request), {this, onReply});
}

// A reload or the end of the connection, which drop all requests, lead on by themselves.
void AppMain::OnAuthException(const std::exception& ex) {
    if (GameManager::Inst()->IsReloading() || ApiTrans::Inst().HasEnded()) return;
    Popups::ShowQuit(POPUP_STATE::ERROR, Util::ErrorText(ex));
}

void AppMain::ShowProgressText(std::string_view key) {
    Global::UI::Panel().ShowTitleProcessLabel(Util::UIText(key));
}
