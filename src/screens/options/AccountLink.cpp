#include "screens/options/AccountLink.h"

#include "platform/GamePlatform.h"
#include "platform/Popups.h"
#include "platform/manager/AccountLinks.h"
#include "platform/manager/VRELManager.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/CommonScreens.h"

namespace {

using Platform::AccountLinks::Outcome;
using vrel::AuthV4::ProviderType;
namespace Popups = Platform::Popups;
using enum App::Enum::POPUP_STATE;

// The publisher knows the identity already, but the account does not have it. Should that fail, the next start sees to
// it.
void Disconnect(ProviderType provider, VRELManager::onVRELManagerEvent onDone) {
    const auto answer = [onDone](bool success, const std::string& message) {
        Popups::EndBusy();
        onDone(success, message);
    };
    VRELManager::shared()->disconnect(provider, answer);
}

// Tells the player that the sign-in belongs to another account, which keeps it.
void Refuse(ProviderType provider) {
    Disconnect(provider, [](bool success, const std::string& message) {
        if (!success) return Popups::Show(ERROR, Util::UIText(message));
        GamePlatform::Inst()->SetIsLogin(GamePlatform::UNSET);
        Popups::ShowQuit(NORMAL, Util::UIText("UI_ETC_299"));
    });
}

void ShowNotConnected() {
    Popups::EndBusy();
    Popups::Show(ERROR, Util::UIText("UI_ETC_299"));
}

void ShowLinked() {
    Popups::EndBusy();
    Popups::Show(NORMAL, Util::UIText("UI_ACCOUNT_CONNECT_COMPLETE"));
}

void Settle(ProviderType provider, const Action& onLinked) {
    Platform::AccountLinks::Settle(provider, [=](Outcome outcome, const std::string& result) {
        switch (outcome) {
            case Outcome::LINKED: onLinked(); return ShowLinked();
            case Outcome::NOT_CONNECTED: return ShowNotConnected();
            case Outcome::TAKEN:
            case Outcome::OCCUPIED:
            case Outcome::NOT_NAMED: return Refuse(provider);
            case Outcome::UNKNOWN:  // it must not look as if it were linked
                return Disconnect(provider, [result](bool, const std::string&) {
                    VRELManager::shared()->OnAuthException(GameError(result));
                });
        }
    });
}

void Connect(ProviderType provider, const Action& onLinked) {
    Popups::BeginBusy();
    // An earlier try may have come as far as this.
    if (vrel::AuthV4::getPlayerInfo().providerInfoData.Contains(provider)) return Settle(provider, onLinked);
    VRELManager::shared()->connect(provider, [=](bool success, const std::string&, bool moveToTitle) {
        if (!success) return ShowNotConnected();
        moveToTitle ? VRELManager::QuitForAnotherAccount() : Settle(provider, onLinked);
    });
}

}  // namespace

void LinkAccount(ProviderType provider, Action onLinked) {
    Global::UI::Panel().ShowPanel(App::UI::QuestionOpening{
        .title = "UI_ACCOUNT_01", .text = "UI_ACCOUNT_01_1", .yes = [=] { Connect(provider, onLinked); }});
}
