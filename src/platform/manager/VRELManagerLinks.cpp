// Links to identity providers, and what happens when an identity belongs to another player already.
#include "core/enums/AUTH_TYPE.h"
#include "core/links/Panels.h"
#include "net/connection/Ask.h"
#include "platform/GamePlatform.h"
#include "platform/Popups.h"
#include "platform/manager/VRELManager.h"
#include "platform/sdk/AuthV4Helper.h"
#include "platform/sdk/Social.h"
#include "tables/texts/UIText.h"

using namespace vrel;
using App::Enum::POPUP_STATE;
using App::Net::PlatformAuthGet;
using AuthV4::ProviderType;
using Code = ResultAPI::Code;
using ErrorCode = ResultAPI::ErrorCode;
namespace Popups = Platform::Popups;

namespace {

// Returned for a provider without a row in AUTH_TYPES. ResolveConflict tests for it and then
// leaves platformKey unset.
constexpr int NO_AUTH_TYPE = -100;

// ResolveConflict sends these numbers to the server as authType, so changing one changes the
// request and not just a local label.
constexpr std::pair<ProviderType, int> AUTH_TYPES[]{{ProviderType::GOOGLE, 1},
                                                    {ProviderType::APPLE, 2},
                                                    {ProviderType::FACEBOOK, 3},
                                                    {ProviderType::VREL, 4},
                                                    {ProviderType::SIGNIN_APPLE, 5}};

}  // namespace

// Resets the login state before the quit popup appears, so nothing that runs while the popup is
// open still sees the old login. onConflictView passes no key and relies on the default text.
void VRELManager::QuitForAnotherAccount(const char* textKey) {
    GamePlatform::Inst()->SetIsLogin(GamePlatform::UNSET);
    Popups::ShowQuit(POPUP_STATE::NORMAL, Util::UIText(textKey));
}

// Searches the table from the front: FACEBOOK gives 3, and a provider that is not listed gives
// NO_AUTH_TYPE.
int VRELManager::AuthTypeOf(ProviderType type) {
    for (const auto& [provider, authType] : AUTH_TYPES)
        if (provider == type) return authType;
    return NO_AUTH_TYPE;
}

// Stores the listener before calling the SDK, so that onConnect finds it. There is one slot, and
// onConnect also clears isConnecting.
void VRELManager::connect(ProviderType type, onVRELManagerRedirectEvent listener) {
    onVRELManagerConnect = std::move(listener);
    isConnecting = true;
    AuthV4::Helper::connect(type, On(this, &VRELManager::onConnect));
}

// Turns the SDK's answer into (success, message, move to title). Success gives (true, message,
// false), AuthV4PlayerChange gives (true, message, true), and other codes except a conflict give
// (false, message, false).
void VRELManager::onConnect(const ResultAPI& result, const MaybePlayer& other) {
    isConnecting = false;
    // A conflict is not an answer yet. The listener stays in its slot while the server and the
    // player are asked, and onConflictView or a failed Google lookup takes it out later.
    if (result.code == Code::AuthV4ConflictPlayer) return ResolveConflict(other, true);
    const bool moveToTitle = result.code == Code::AuthV4PlayerChange;
    // The slot is emptied before the listener runs, so a listener that calls connect again does
    // not have its new entry wiped afterwards.
    std::exchange(onVRELManagerConnect, nullptr)(moveToTitle || result.code == Code::Success, result.message,
                                                 moveToTitle);
}

// The SDK's answer also carries a player, which the lambda drops because the listener takes the
// result alone.
void VRELManager::disconnect(ProviderType type, onVRELManagerEvent listener) {
    const auto answer = Keep(onVRELManagerDisconnect, std::move(listener));
    AuthV4::Helper::disconnect(type, [answer](const ResultAPI& result, const MaybePlayer&) { answer(result); });
}

void VRELManager::showAchievements(onVRELManagerRedirectEvent listener) {
    onVRELManagerAchievements = std::move(listener);
    // The lambda names the slot and forwards the SDK's arguments unchanged, which lets the
    // achievements and the leaderboard share onGameServiceView.
    AuthV4::Helper::showAchievements(
        {this, [this](const auto&... answer) { onGameServiceView(onVRELManagerAchievements, answer...); }});
}

void VRELManager::showLeaderboard(onVRELManagerRedirectEvent listener) {
    onVRELManagerLeaderboard = std::move(listener);
    AuthV4::Helper::showLeaderboard(
        {this, [this](const auto&... answer) { onGameServiceView(onVRELManagerLeaderboard, answer...); }});
}

// The slot comes by reference because the member itself has to be emptied, not a copy of it. A
// Google logout and a player conflict are sorted out first, as each has its own screens; what
// remains is a plain success or failure for the listener.
void VRELManager::onGameServiceView(onVRELManagerRedirectEvent& slot, const ResultAPI& result,
                                    const MaybePlayer& other) {
    if (result.errorCode == ErrorCode::UNKNOWN && result.code == Code::AuthV4GoogleLogout)
        return QuitForAnotherAccount("UI_GOOGLEPLAY_LOGOUT");
    if (result.errorCode == ErrorCode::CONFLICT_PLAYER) return ResolveConflict(other, true);
    std::exchange(slot, nullptr)(result.isSuccess(), result.message, false);
}

// Clears the resume flag on every path. A conflict goes to the player for a choice, while another
// failure goes on to the shop set-up with no listener.
void VRELManager::onSyncAccount(const ResultAPI& result, const MaybePlayer& other) {
    _isResumeProcess = false;
    if (result.isSuccess()) return;
    result.errorCode == ErrorCode::CONFLICT_PLAYER ? ResolveConflict(other, true) : shopSetup(nullptr);
}

// Builds the server's question about the other player from the first identity in the list. An
// APPLE identity "a7" gives authType 2 and platformKey "a7" and is sent at once; a GOOGLE identity
// gives authType 1 and first needs the lookup below. isOption decides who hears of a failed
// lookup.
void VRELManager::ResolveConflict(const MaybePlayer& player, bool isOption) {
    const PlayerInfo other = player.value_or(PlayerInfo());
    const auto identities = other.providerInfoData.Values();
    // Calling front() on an empty list is undefined, so a player without identities gets a default
    // one.
    const AuthV4::ProviderInfo first = identities.empty() ? AuthV4::ProviderInfo() : identities.front();

    const auto request = Make<PlatformAuthGet::Req>();
    request->authType = AuthTypeOf(first.providerType);
    if (request->authType != NO_AUTH_TYPE) request->platformKey = first.providerUserId;
    request->pid = other.playerId;
    request->isOption = isOption;
    if (first.providerType != ProviderType::GOOGLE) return AskServerAbout(other, request);

    // Runs when the Google lookup answers, after this method has returned, so everything is
    // captured by value. The captured request still refers to the same object, which is completed
    // here before it is sent.
    const auto answer = [=, this](const ResultAPI& result, const std::string& id, const std::string& authCode) {
        if (!result.isSuccess()) {
            Popups::EndBusy();
            Popups::Show(POPUP_STATE::ERROR, Util::UIText(result.message));
            // Without isOption the sign-in is waiting for the answer; otherwise it is the listener
            // given to connect.
            if (!isOption) return AnswerSignIn(result.message);
            return std::exchange(onVRELManagerConnect, nullptr)(false, result.message, false);
        }
        request->googleKey = first.providerUserId;
        // With an empty authCode, platformKey keeps the providerUserId that was set above.
        if (!authCode.empty()) request->platformKey = id;
        AskServerAbout(other, request);
    };
    ProviderGoogle::getGooglePlayerId({this, answer});
}

// Both callbacks hold a lease instead of a bare pointer and do nothing if the manager has gone by
// the time the server answers. The other player is copied for the same reason: the caller's object
// need not live that long.
void VRELManager::AskServerAbout(const PlayerInfo& other, const Ref<PlatformAuthGet::Req>& request) {
    const auto take = [self = Lease(this), other](PlatformAuthGet::Ack& ack) {
        if (self) self->showConflictPopup(other, &ack);
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        if (self) self->OnAuthException(GameError(result));
    };
    Ask<PlatformAuthGet>(request, take, refused, {.mayGetLost = true});
}

// Fetches the other player's profile first and opens the conflict screen from the answer. _ack may
// be null, in which case the profile alone fills the screen. The id is copied because the
// reference to the player may not outlive this call.
void VRELManager::showConflictPopup(const PlayerInfo& other, const Ref<PlatformAuthGet::Ack>& _ack) {
    const auto answer = [this, id = other.playerId, _ack](const ResultAPI&, const auto& profiles) {
        const AuthV4::Helper::onAuthV4Helper choice = On(this, &VRELManager::onConflictView);
        // With uid 0 or NO_LOGIN the screen opens without player details. This test comes before
        // the one for empty profiles because this path does not need a profile.
        if (_ack && (_ack->uid == 0 || _ack->authType == App::Enum::AUTH_TYPE::NO_LOGIN))
            return AuthV4::Helper::showConflict(choice);
        // The lines below read profiles.front(), which needs at least one entry.
        if (profiles.empty()) return Popups::ShowQuit(POPUP_STATE::ERROR, Util::UIText("UI_ETC_175"));

        AuthV4::Helper::ConflictSingleViewInfo view(id);
        view.setValue("Player ID", profiles.front().playerId);
        // The server's nick takes precedence over the profile's name. The level comes from the
        // server alone, so its row is left out without an answer.
        view.setValue("Player Name", _ack ? _ack->nick : profiles.front().playerName);
        if (_ack) view.setValue("Player Level", _ack->level);
        AuthV4::Helper::showConflict(view, choice);
    };
    AuthV4::getProfile({other.playerId}, {this, answer});
}

// A changed player ends the session with the quit popup. Otherwise the current player is kept:
// connect's listener hears a failure with an empty message if isSignIn is set or the scene is not
// "AppMain", and in the remaining case the sign-in is answered.
void VRELManager::onConflictView(const ResultAPI& result, const MaybePlayer&) {
    if (result.code == Code::AuthV4PlayerChange) return QuitForAnotherAccount();
    if (isSignIn || Core::Panels::Inst().SceneName() != "AppMain")
        return std::exchange(onVRELManagerConnect, nullptr)(false, {}, false);
    isSignIn = true;
    AnswerSignIn(result.message);
}
