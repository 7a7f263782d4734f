#include "screens/options/AccountLink.h"

#include "core/enums/AUTH_TYPE.h"
#include "net/connection/Ask.h"
#include "net/operations/SignIn.h"
#include "platform/GamePlatform.h"
#include "platform/Popups.h"
#include "platform/manager/VRELManager.h"
#include "platform/sdk/Social.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"

namespace {

using App::Net::PlatformAuthGet;
using App::Net::PlatformAuthLink;
using vrel::AuthV4::ProviderType;
namespace Popups = Platform::Popups;
using enum App::Enum::POPUP_STATE;

// The publisher knows the identity already, but the account does not have it.
void Disconnect(ProviderType provider, VRELManager::onVRELManagerEvent onDone) {
    const auto answer = [onDone](bool success, const std::string& message) {
        Popups::EndBusy();
        onDone(success, message);
    };
    VRELManager::shared()->disconnect(provider, answer);
}

// It belongs to another account, which keeps it.
void Refuse(ProviderType provider) {
    GamePlatform::Inst()->SetIsLogin(GamePlatform::UNSET);
    Disconnect(provider, [](bool success, const std::string& message) {
        success ? Popups::ShowQuit(NORMAL, Util::UIText("UI_ETC_299")) : Popups::Show(ERROR, Util::UIText(message));
    });
}

// Nobody knows whether it is linked, so it must not look as if it were.
App::Net::OnRefused FailureOf(ProviderType provider) {
    return [provider](const std::string& result) {
        Disconnect(provider,
                   [result](bool, const std::string&) { VRELManager::shared()->OnAuthException(GameError(result)); });
    };
}

void ShowNotConnected() {
    Popups::EndBusy();
    Popups::Show(ERROR, Util::UIText("UI_ETC_299"));
}

// The key to link under; none when the identity, or the account's place for one of its kind, is taken.
std::optional<std::string> KeyToLink(const PlatformAuthGet::Req& asked, const PlatformAuthGet::Ack& found) {
    const auto links = found.authTypeList.value_or(std::vector<App::Net::authTypeInfo>());
    const auto ofSameKind = std::ranges::find(links, asked.authType, &App::Net::authTypeInfo::authType);
    if (ofSameKind == links.end()) {
        const bool isForeign = found.uid != 0 && found.authType != App::Enum::AUTH_TYPE::NO_LOGIN;
        return isForeign ? std::nullopt : std::optional(asked.platformKey);
    }
    const bool isOwn = std::ranges::any_of(links, [&](const App::Net::authTypeInfo& link) {
        return link.platformKey == asked.platformKey ||
               (!asked.googleKey.empty() && link.platformKey == asked.googleKey);
    });
    return isOwn ? std::optional(ofSameKind->platformKey) : std::nullopt;
}

// The account record holds no links, so a lost answer needs no reload of it.
void Link(ProviderType provider, const std::string& key, const std::string& playerName, const Action& onLinked) {
    const auto request = Make<PlatformAuthLink::Req>();
    request->authType = VRELManager::AuthTypeOf(provider);
    request->userId = key;
    request->userInfo = playerName;
    request->pid = vrel::AuthV4::getPlayerInfo().playerId;
    const auto take = [onLinked](const PlatformAuthLink::Ack&) {
        onLinked();
        Popups::EndBusy();
        Popups::Show(NORMAL, Util::UIText("UI_ACCOUNT_CONNECT_COMPLETE"));
    };
    Ask<PlatformAuthLink>(request, take, FailureOf(provider), {.reads = true});
}

// `googleId` is the player's id in that provider's game services, which the server prefers.
void AskWhose(ProviderType provider, const std::string& googleId, const Action& onLinked) {
    const vrel::AuthV4::PlayerInfo player = vrel::AuthV4::getPlayerInfo();
    const auto* identity = player.providerInfoData.Find(provider);
    if (!identity) return ShowNotConnected();

    const auto request = Make<PlatformAuthGet::Req>();
    request->authType = VRELManager::AuthTypeOf(provider);
    request->platformKey = googleId.empty() ? identity->providerUserId : googleId;
    if (provider == ProviderType::GOOGLE) request->googleKey = identity->providerUserId;
    request->pid = player.playerId;
    request->isOption = true;
    const auto take = [=, name = player.playerName](const PlatformAuthGet::Ack& found) {
        const std::optional<std::string> key = KeyToLink(*request, found);
        key ? Link(provider, *key, name, onLinked) : Refuse(provider);
    };
    Ask<PlatformAuthGet>(request, take, FailureOf(provider), {.reads = true});
}

void AskGoogleId(const Action& onLinked) {
    const auto answer = [onLinked](const vrel::ResultAPI& result, const std::string& id, const std::string& authCode) {
        if (!result.isSuccess()) return Refuse(ProviderType::GOOGLE);
        AskWhose(ProviderType::GOOGLE, authCode.empty() ? "" : id, onLinked);
    };
    vrel::ProviderGoogle::getGooglePlayerId(answer);
}

void Connect(ProviderType provider, const Action& onLinked) {
    Popups::BeginBusy();
    VRELManager::shared()->connect(provider, [=](bool success, const std::string&, bool) {
        if (!success) return ShowNotConnected();
        provider == ProviderType::GOOGLE ? AskGoogleId(onLinked) : AskWhose(provider, "", onLinked);
    });
}

}  // namespace

void LinkAccount(ProviderType provider, Action onLinked) {
    Global::UI::Panel().ShowPanel(App::UI::QuestionOpening{
        .title = "UI_ACCOUNT_01", .text = "UI_ACCOUNT_01_1", .yes = [=] { Connect(provider, onLinked); }});
}
