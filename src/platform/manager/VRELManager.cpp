/*
 * Starts the publisher's services and takes the player through set-up, maintenance check,
 * permissions, sign-in and sign-out. An operation stores its listener in a member slot, asks the
 * service, and answers from the callback. While a retry popup is up the listener stays in its
 * slot, so that the repeated call can still reach it. The sign-in methods share one slot, which is
 * emptied only on success. The flags for permission, set-up and sign-in build on each other, and
 * didLogin opens the shop, banner and engagement once the player is in.
 */
#include "platform/manager/VRELManager.h"

#include "core/links/Panels.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "core/settings/Settings.h"
#include "engine/scene/Node.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "platform/CPlatform.h"
#include "platform/Popups.h"
#include "platform/bridge/VRELVantorPlugin.h"
#include "platform/sdk/AuthV4Helper.h"
#include "platform/sdk/Configuration.h"
#include "platform/sdk/Promotion.h"
#include "tables/texts/UIText.h"

using namespace vrel;
using Code = ResultAPI::Code;
namespace Popups = Platform::Popups;

DESCRIBE(VRELManager) {}

namespace {

// Kept outside the component, so that shared() can still tell that the application is closing when
// the manager is gone.
struct TheManager {
    Ref<VRELManager> instance;
    bool appIsClosing = false;
};

bool IsNetworkFailure(const ResultAPI& result) {
    return result.errorCode == ResultAPI::ErrorCode::NETWORK || result.errorCode == ResultAPI::ErrorCode::RESPONSE_FAIL;
}

}  // namespace

Ref<VRELManager> VRELManager::shared() {
    TheManager& the = Service<TheManager>();
    if (the.appIsClosing) return nullptr;
    // The instance is set by OnCreate and not here, so Add has to run OnCreate before the return
    // below.
    if (!the.instance) Node::Create("VRELManager")->Add<VRELManager>();
    return the.instance;
}

void VRELManager::OnCreate() {
    // Set first, so that start-up code which calls shared() finds this manager and does not make a
    // second one.
    Service<TheManager>().instance = Ref(this);
    GetNode()->persistent = true;
    Global::Platform();  // from now on the player's model reaches the services

    VRELVantorPlugin::InitPlugin();
    setGameLanguage();
    Configuration::setAppId(Global::Settings().appId);
    // Engagement is held back from here until didLogin, and again after signOut.
    Promotion::setEngagementReady(false);
    Promotion::setEngagementListener(On(this, &VRELManager::onEngagement));
}

void VRELManager::OnPause(bool paused) {
    _isPaused = paused;
    // Coming back from an account link or an advertisement does not count as a resume, nor does a
    // return before sign-in.
    if (!paused && isSignIn && !isConnecting && !isAds) _isResumeProcess = true;
}

void VRELManager::OnQuit() {
    Service<TheManager>().appIsClosing = true;
}

void VRELManager::SetIsPermissionAgreed(bool agreed) {
    _isPermissionAgreed = agreed;
    // SetIsSetup clears the sign-in in turn, so withdrawing the permission resets all three flags.
    if (!agreed) SetIsSetup(false);
}

void VRELManager::SetIsSetup(bool done) {
    _isSetup = done;
    if (!done) isSignIn = false;
}

void VRELManager::setServerId(const std::string& serverId) {
    Configuration::setServerId(serverId);
}

void VRELManager::setGameLanguage() {
    Configuration::setGameLanguage(Configuration::LanguageOf(Global::Info().Language));
}

void VRELManager::setup(onVRELManagerEvent listener) {
    // Answered at once, without touching the slot or asking the service again.
    if (_isSetup) return listener(true, "Success");
    onVRELManagerSetup = std::move(listener);
    Core::Panels::Inst().ShowTitleProcessLabel(Util::UIText("UI_AppStart_VRELSetup"));
    AuthV4::setup(On(this, &VRELManager::onSetup));
}

void VRELManager::onSetup(const ResultAPI& result, bool, const std::string&,
                          const std::vector<ProviderType>& providers) {
    Global::Data::User().provideList = providers;
    _isSetup = result.isSuccess();
    // The retry passes the stored listener back into setup, which is why the slot must not be
    // emptied on this path.
    if (!_isSetup && IsNetworkFailure(result)) return Popups::ShowRetry({this, [this] { setup(onVRELManagerSetup); }});
    // The slot is emptied before the call, so a listener that starts another setup from inside can
    // store its own without losing it afterwards.
    std::exchange(onVRELManagerSetup, nullptr)(_isSetup, result.message);
}

void VRELManager::checkMaintenance(onVRELManagerEvent listener) {
    onVRELManagerCheckMaintenance = std::move(listener);
    const auto answer = [this](const ResultAPI& result, const auto&) {
        // As in onSetup, only a final answer empties the slot; a network failure keeps the
        // listener for the retry.
        if (!IsNetworkFailure(result))
            return std::exchange(onVRELManagerCheckMaintenance, nullptr)(result.isSuccess(), result.message);
        Popups::ShowRetry({this, [this] { checkMaintenance(onVRELManagerCheckMaintenance); }});
    };
    AuthV4::checkMaintenance(true, {this, answer});
}

void VRELManager::requestPermissionViewData(onVRELManagerRequestPermissionEvent listener) {
    onVRELManagerRequestPermissionViewData = std::move(listener);
    const auto answer = [this](const ResultAPI& result, const std::optional<PermissionViewData>& data) {
        // A failure and the skip code look alike to the listener: nothing to show and no data.
        const bool isNeedToShow = result.isSuccess() && result.code != Code::AuthV4SkipPermissionView;
        onVRELManagerRequestPermissionViewData(isNeedToShow, result.message, isNeedToShow ? data : std::nullopt);
    };
    AuthV4::requestPermissionViewData({this, answer});
}

void VRELManager::signIn(onVRELManagerEvent listener) {
    if (isSignIn) return listener(true, "Success");
    onVRELManagerSignIn = std::move(listener);
    AuthV4::Helper::signIn(On(this, &VRELManager::onHelperSignIn));
}

// Sorts the answer into three paths. A network failure or a failed implicit login leads on to the
// sign-in screen with the listener still waiting, a conflict goes to ResolveConflict, and the rest
// is answered here.
void VRELManager::onHelperSignIn(const ResultAPI& result, const MaybePlayer& player) {
    if (IsNetworkFailure(result)) return Popups::ShowRetry({this, [this] { showSignIn(); }});
    switch (result.code) {
        case Code::AuthV4HelperImplifiedLoginFail: return showSignIn();
        case Code::AuthV4ConflictPlayer: return ResolveConflict(player, false);
        case Code::AuthV4PlayerResolved:
        case Code::AuthV4PlayerChange:
        case Code::Success:
            isSignIn = true;
            // A success without a player keeps the one known so far, unlike TakeSignIn, which
            // overwrites it.
            if (player) playerInfo = player;
            break;
        default: break;
    }
    AnswerSignIn(result.message);
}

void VRELManager::showSignIn(onVRELManagerEvent listener) {
    // Called without a listener, as the retries do, it leaves the waiting one in place.
    if (listener) onVRELManagerSignIn = std::move(listener);
    AuthV4::showSignIn(On(this, &VRELManager::onShowSignIn));
}

void VRELManager::onShowSignIn(const ResultAPI& result, const MaybePlayer& player) {
    // Comes before the network check, so a failed attempt clears the sign-in and the player even
    // while the popup offers a retry.
    TakeSignIn(result, player);
    if (IsNetworkFailure(result)) return Popups::ShowRetry({this, [this] { showSignIn(); }});
    AnswerSignIn(result.message);
}

void VRELManager::platformSignIn(ProviderType type, onVRELManagerEvent listener) {
    onVRELManagerSignIn = std::move(listener);
    AuthV4::signIn(type, On(this, &VRELManager::onPlatformSignIn));
}

// No retry popup here: a network failure goes to the listener like other failures.
void VRELManager::onPlatformSignIn(const ResultAPI& result, const MaybePlayer& player) {
    AppLogger::Debug("onAuthV4PlatformSignIn result: {0}", result.toString());
    TakeSignIn(result, player);
    if (player) {
        const PlayerInfo current = AuthV4::getPlayerInfo();
        AppLogger::Debug("playerInfo: {0}did: {1}", current.toString(), current.did);
    }
    AnswerSignIn(result.message);
}

void VRELManager::TakeSignIn(const ResultAPI& result, const MaybePlayer& player) {
    isSignIn = result.isSuccess();
    playerInfo = isSignIn ? player : std::nullopt;
}

// After a failure the listener waits on: its popup opens the sign-in screen, whose success must still reach it.
void VRELManager::AnswerSignIn(const std::string& message) {
    // The listener is called through a local copy, so it stays alive even if it starts a new
    // sign-in that replaces the slot.
    const onVRELManagerEvent listener = isSignIn ? std::exchange(onVRELManagerSignIn, nullptr) : onVRELManagerSignIn;
    listener(isSignIn, message);
}

void VRELManager::signOut(onVRELManagerEvent listener) {
    onVRELManagerSignOut = std::move(listener);
    // The result is not looked at: the game counts the player as signed out and reports success in
    // either case.
    const auto answer = [this](const ResultAPI&, const MaybePlayer&) {
        isSignIn = false;
        Promotion::setEngagementReady(false);
        std::exchange(onVRELManagerSignOut, nullptr)(true, {});
    };
    AuthV4::Helper::signOut({this, answer});
}

void VRELManager::showGameCenterLoginCancelDialog() {
    const auto answer = [this](bool /*isDismiss*/) {
        const Core::Panels& panels = Core::Panels::Inst();
        // By the time the dialog is answered the player may have moved on, so the sign-in screen
        // opens only in the main scene with no popup in the way.
        if (panels.SceneName() == "AppMain" && !panels.IsOpen(App::Enum::UI_PANEL::POPUP_PANEL)) showSignIn();
    };
    AuthV4::Helper::showGameCenterLoginCancelDialog({this, answer});
}

bool VRELManager::getAgeGateU13() const {
    return AuthV4::getAgeGateU13();
}

// Makes setup, sign-in and the shop run again from the start. The permission and the waiting
// listeners are kept.
void VRELManager::reset() {
    _productList.clear();
    _isSetup = isSignIn = _isMarkConnected = _isGetProductInfo = false;
}

void VRELManager::didLogin() {
    shopSetup(nullptr);
    promotionShowBanner();
    // Ends the hold that OnCreate or signOut put on engagement, now that the player is in the
    // game.
    Promotion::setEngagementReady(true);
}

void VRELManager::OnAuthException(const std::exception& ex) {
    if (ApiTrans::Inst().HasEnded()) return;  // its popup leads back to the logos
    Popups::ShowQuit(Popups::POPUP_STATE::ERROR, Util::ErrorText(ex));
}
