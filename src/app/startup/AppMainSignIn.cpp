// The account branch: from the publisher's player to a game account that this device may use.
#include "app/frame/GameManager.h"
#include "app/startup/AppMain.h"
#include "core/links/Popups.h"
#include "core/settings/CInfo.h"
#include "platform/GamePlatform.h"
#include "platform/Popups.h"
#include "platform/manager/AccountLinks.h"
#include "platform/manager/VRELManager.h"
#include "platform/sdk/Social.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

using namespace App;
using Enum::AUTH_TYPE;
using Enum::POPUP_STATE;
using vrel::AuthV4::getPlayerInfo;
using vrel::AuthV4::ProviderType;
namespace AccountLinks = Platform::AccountLinks;
namespace Popups = Platform::Popups;

namespace {

// IdentityOf compares the result of AuthTypeOf with this value to recognise a provider that has no
// AUTH_TYPE of its own.
constexpr int UNMAPPED = -100;

// An account that is found through one of these must have its Facebook link connected as well.
constexpr int STORE_SIGN_INS[] = {+AUTH_TYPE::GOOGLE_PLAY, +AUTH_TYPE::GAME_CENTER, 10};

struct Identity {
    int type;
    std::string key;
};

// Only the first entry of the provider data counts. A player without provider data, or whose first
// entry is the guest provider, is known by the publisher's player id written as text. A provider
// without an auth type gives {-100, ""}, so its user id goes no further.
Identity IdentityOf(const vrel::AuthV4::PlayerInfo& player) {
    if (!player.providerInfoData.IsEmpty()) {
        const auto& [provider, info] = *player.providerInfoData.begin();
        if (provider != ProviderType::GUEST) {
            const int type = VRELManager::AuthTypeOf(provider);
            return {type, type == UNMAPPED ? "" : info.providerUserId};
        }
    }
    return {+AUTH_TYPE::GUEST, std::to_string(player.playerId)};
}

// Reads the player anew on each call, so a Facebook link that was connected a moment ago is found.
// Empty when the player has no such link.
std::optional<std::string> FacebookUser() {
    const vrel::AuthV4::PlayerInfo player = getPlayerInfo();
    const auto* facebook = player.providerInfoData.Find(ProviderType::FACEBOOK);
    return facebook ? std::optional(facebook->providerUserId) : std::nullopt;
}

// Serves both the device login and the user login, which is why it takes the request by its
// DeviceLogin type. The player is read when the request is built, not when the sign-in came.
void FillLogin(Net::DeviceLogin::Req& login, int type, const std::string& platformKey, const std::string& googleKey) {
    const vrel::AuthV4::PlayerInfo player = getPlayerInfo();
    login.userType = type;
    login.userId = platformKey;
    login.googleKey = googleKey;
    login.pid = player.playerId;
    login.did = player.did;
}

// From here on IsAllocMem is true, which FindAccount and PlatformAuthGetResp read as "this device
// has an account".
void StoreUserKey(const Net::DeviceLogin::Ack& login) {
    Global::Info().SaveUserKey(login.userKey);
    Global::Info().IsAllocMem = true;
    AccountLinks::UseAccount(login.uid);
}

}  // namespace

// A failure leads to a popup whose button opens the sign-in again and ends up back here, so the
// start stays in this loop until a sign-in succeeds. The player's name is kept because the later
// login and link requests send it.
void AppMain::onVRELManagerSignIn(bool success, Words message) {
    if (!success) return OfferSignInAgain(message);
    VRELManager::shared()->shopSetup(On(this, &AppMain::onVRELManagerShopSetup));

    const vrel::AuthV4::PlayerInfo player = getPlayerInfo();
    platformName = player.playerName;
    const auto [type, key] = IdentityOf(player);
    // Google Play needs one more question to the provider before the account can be sought; other
    // types go straight on with an empty Google key.
    type == AUTH_TYPE::GOOGLE_PLAY ? AskGoogle(key) : FindAccount(type, key, "");
}

// A reason that the game has words for is told.
void AppMain::OfferSignInAgain(Words reason) {
    const auto again = [this] { VRELManager::shared()->showSignIn(On(this, &AppMain::onVRELManagerSignIn)); };
    const std::string text = Util::UIText(reason, Util::UIText("UI_POPUP_LOGIN_FAIL_TEXT"));
    Popups::Show(POPUP_STATE::NORMAL, text, {this, again});
}

// The provider's user id is always sent as the Google key. The platform key is the player id only
// when an auth code came with it: with the Google key "g1" and the player id "p7", the keys are
// "p7" and "g1" with a code, but "g1" and "g1" without one. A failed answer returns to the
// sign-in.
void AppMain::AskGoogle(std::string googleKey) {
    const auto answer = [this, googleKey](const vrel::ResultAPI& result, Words playerId, Words authCode) {
        if (!result.isSuccess()) return OfferSignInAgain({});
        FindAccount(+AUTH_TYPE::GOOGLE_PLAY, authCode.empty() ? googleKey : playerId, googleKey);
    };
    vrel::ProviderGoogle::getGooglePlayerId({this, answer});
}

void AppMain::FindAccount(int type, std::string platformKey, std::string googleKey) {
    // The server is not asked when the device has its account, the platform counts as logged in
    // and the player is still the same. If one of the three is missing, the lookup runs, even for
    // a device that has an account.
    const bool isSettled = GameManager::Inst()->Platform().IsLogin() > 0 && !AccountLinks::HasPlayerChanged();
    if (Global::Info().IsAllocMem && isSettled) return GoOn();
    ShowProgressText("UI_AppStart_AccountLoad");
    const auto request = Make<Net::PlatformAuthGet::Req>();
    request->authType = type;
    request->platformKey = std::move(platformKey);
    request->googleKey = std::move(googleKey);
    request->pid = getPlayerInfo().playerId;
    Send(request, &AppMain::PlatformAuthGetResp);
}

// An account that the server has recognised by this device's key stays, unless the player chooses another: a sign-in
// that it lacks is sent to it later (AccountLinks), and one that is a stranger's matters only to who has changed over.
void AppMain::PlatformAuthGetResp(Words result, Words reply, Request request) {
    const auto ack = Read<Net::PlatformAuthGet::Ack>(result, reply);
    const auto asked = request.As<Net::PlatformAuthGet::Req>();
    const bool hasAccount = Global::Info().IsAllocMem;
    // Both parts are needed: an answer with a uid but the type NO_LOGIN counts as not found.
    const bool isFound = ack->uid != 0 && ack->authType != AUTH_TYPE::NO_LOGIN;
    if (!isFound && !hasAccount) {
        // The real sign-in type must be kept here, since the device login carries only GUEST or
        // NO_LOGIN. A Google Play player logs in as NO_LOGIN, and InitDeviceLoginResp then links
        // GOOGLE_PLAY from this field.
        authType = asked->authType;
        return InitDeviceLogin(authType == AUTH_TYPE::GUEST ? AUTH_TYPE::GUEST : AUTH_TYPE::NO_LOGIN,
                               asked->platformKey, asked->googleKey);
    }
    // From here on there is an account on the device, an answer from the server, or both. Nothing
    // found, or another's account while the player is the same, keeps the present one. The
    // device's own account, or any found on a device without one, is offered in a plain popup;
    // only another's account after a change of player gives a choice.
    const bool isOther = hasAccount && !AccountLinks::IsOwn(ack->uid);
    if (!isFound || (isOther && AccountLinks::IsSamePlayer())) return GoOn();

    // The answer and the request are captured because the popup runs this long after the handler
    // has returned.
    const Action take{this, [this, ack, asked] { ConnectPlatformID(*ack, asked->platformKey, asked->googleKey); }};
    const std::string text = Text::Format(Util::UIText("UI_ETC_179"), ack->level, ack->nick);
    isOther ? Popups::ShowChoice(text, take, Util::UIText("UI_KEEP_ACCOUNT"), On(this, &AppMain::KeepAccount))
            : Popups::Show(POPUP_STATE::NORMAL, text, take);
}

void AppMain::GoOn() {
    IsGameProcess = true;
}

// The publisher's player is still the other one, whose sign-ins must not lead here.
void AppMain::KeepAccount() {
    // The sign-in is shown only once the sign-out has reported back, whatever its outcome. Its
    // result comes to onVRELManagerSignIn, so the lookup starts over with the player who is then
    // signed in.
    VRELManager::shared()->signOut({this, [this](bool, const std::string&) {
                                        VRELManager::shared()->showSignIn(On(this, &AppMain::onVRELManagerSignIn));
                                    }});
}

void AppMain::ConnectPlatformID(const Net::PlatformAuthGet::Ack& ack, Words platformKey, Words googleKey) {
    // Kept from this answer because the Facebook check after the login needs the account's links.
    platformAuthTypeList = ack.authTypeList;
    const auto login = Make<Net::UserLogin::Req>();
    FillLogin(*login, ack.authType, platformKey, googleKey);
    login->target = ack.uid;
    login->authType = ack.authType;
    login->platformKey = platformKey;
    login->adid = Global::Info().ADID;
    login->userInfo = platformName;
    Send(login, &AppMain::ConnectPlatformLoginResp);
}

// The user key is stored before the Facebook check, so the account is already in use while the
// player is still being asked for Facebook. The sign-in type is read back from the request that
// was sent.
void AppMain::ConnectPlatformLoginResp(Words result, Words reply, Request request) {
    StoreUserKey(*Read<Net::UserLogin::Ack>(result, reply));
    const int signIn = request.As<Net::UserLogin::Req>()->userType;
    AccountLinks::Confirm(signIn);
    if (std::ranges::count(STORE_SIGN_INS, signIn)) {
        if (!platformAuthTypeList)
            return Popups::Show(POPUP_STATE::ERROR, Util::UIText("__platformAuthTypeList_is__null"));
        const auto isFacebook = [](const Net::authTypeInfo& link) { return link.authType == AUTH_TYPE::FACEBOOK; };
        // Holds the player up only if the account has a Facebook link that the publisher's player
        // lacks. A Google Play login to an account with GOOGLE_PLAY and FACEBOOK asks for
        // Facebook; with GOOGLE_PLAY alone it goes on.
        if (std::ranges::any_of(*platformAuthTypeList, isFacebook) && !FacebookUser())
            return AskForFacebook("FB_REQ_LOGIN_INFO");
    }
    GoOn();
}

void AppMain::AskForFacebook(std::string_view textKey) {
    const Action connect{
        this,
        [this] { VRELManager::shared()->connect(ProviderType::FACEBOOK, On(this, &AppMain::onVRELManagerConnect)); }};
    Global::UI::Panel().ShowPanel(Enum::UI_PANEL::RESULT_POPUP_PANEL,
                                  {Core::MessageOpening{.text = Util::UIText(textKey), .action = connect}});
}

// A connection that failed, or that left no Facebook user on the player, is asked for again. The
// user must be among the platform keys of the account's links; another one is disconnected first,
// unless the publisher wants a return to the title. ConnectPlatformLoginResp has made sure that
// the list exists before this can be reached.
void AppMain::onVRELManagerConnect(bool success, Words, bool moveToTitle) {
    const std::optional<std::string> user = success ? FacebookUser() : std::nullopt;
    if (!user) return AskForFacebook("FB_REQ_LOGIN_INFO");
    if (std::ranges::count(platformAuthTypeList.value(), *user, &Net::authTypeInfo::platformKey))
        GoOn();
    else if (moveToTitle)
        VRELManager::shared()->QuitForAnotherAccount();
    else
        VRELManager::shared()->disconnect(ProviderType::FACEBOOK, On(this, &AppMain::onVRELManagerDisconnect));
}

// The wrong user has to be gone before the player is asked for the right one, so the question
// comes only after a successful disconnect.
void AppMain::onVRELManagerDisconnect(bool success, Words message) {
    Popups::EndBusy();
    success ? AskForFacebook("UI_POPUP_LOGIN_WRONG_INFO") : Popups::Show(POPUP_STATE::ERROR, message);
}

void AppMain::InitDeviceLogin(AUTH_TYPE type, Words platformKey, Words googleKey) {
    const auto login = Make<Net::DeviceLogin::Req>();
    FillLogin(*login, static_cast<int>(type), platformKey, googleKey);
    Send(login, &AppMain::InitDeviceLoginResp);
}

void AppMain::InitDeviceLoginResp(Words result, Words reply, Request request) {
    StoreUserKey(*Read<Net::DeviceLogin::Ack>(result, reply));
    const auto link = Make<Net::PlatformAuthLink::Req>();
    link->authType = authType;
    // The user id of the device login is the platform key from the lookup, so the link names the
    // same sign-in that found no account.
    link->userId = request.As<Net::DeviceLogin::Req>()->userId;
    link->userInfo = platformName;
    link->pid = getPlayerInfo().playerId;
    VRELManager::shared()->SendEvent("VREL_NU");
    Send(link, &AppMain::PlatformAuthLinkResp);
}

// Without an answer the player may go on: the link is sent again once the account has come.
void AppMain::PlatformAuthLinkResp(Words result, Words, Request request) {
    if (result == Net::Result::SUCCESS) AccountLinks::Confirm(request.As<Net::PlatformAuthLink::Req>()->authType);
    GoOn();
}
