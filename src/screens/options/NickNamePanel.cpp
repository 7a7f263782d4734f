/*
 * Takes a new name from the player, tests it here and then asks the server for it.
 * ClickNickUpdateBtn runs the tests, Send asks, and Take books the answer on the user's data. A
 * fault in the name, found by either side, ends in Warn, which writes it into labelNickName; that
 * label is also read back to tell whether a fault is showing.
 */
#include "screens/options/NickNamePanel.h"

#include "core/links/Refusal.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/TextInput.h"
#include "model/rules/ArmBox.h"
#include "model/rules/BannedWords.h"
#include "model/user/User.h"
#include "net/operations/Progress.h"
#include "screens/account/AccountInfoPanel.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Formats.h"
#include "ui/panels/Panel.h"

DESCRIBE(NickNamePanel) {
    FIELD(buttonClose, labelNickName, labelCost, labelWhy, labelFree, buttonChange, objCover, inputBox);
    CLICK(buttonClose, ClickCloseBtn);
    CLICK(buttonChange, ClickNickUpdateBtn);
}

namespace {

using App::Enum::ASSET;
using App::Net::NickUpdate;
using Global::Data::User;

constexpr size_t SHORTEST_NAME = 2;

int Price() {
    return Table::ConstInt("NickName_Price");
}

void Take(const std::string& nick, const NickUpdate::Ack& ack) {
    User().Assets().ApplyRemain(ack.remain);
    User().UpdateNick(nick);
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
}

}  // namespace

// An empty name means that none has been chosen yet, and that first one costs nothing; after it
// the diamonds must cover the price.
bool NickNamePanel::IsAffordable() {
    return User().Nick().empty() || User().Assets()[ASSET::DIAMOND]->CheckCost(Price());
}

void NickNamePanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    inputBox->SetValue("");
    inputBox->onChange.Set(On(this, &NickNamePanel::Invite));
    inputBox->onSubmit.Set(On(this, &NickNamePanel::ClickNickUpdateBtn));
    Reload();
    inputBox->SetSelected(true);
}

void NickNamePanel::Reload() {
    SetPrice();
    SetDesc();
    SetSubmitBtn();
}

void NickNamePanel::SetPrice() {
    const bool isFree = User().Nick().empty();
    labelCost->GetNode()->SetActive(!isFree);
    labelCost->SetText(Text::Format("{0:n0}", Price()));
    labelFree->SetActive(isFree);
}

void NickNamePanel::SetDesc() {
    std::string rules = Util::UIText("UI_ETC_133") + "\n" + Util::UIText("UI_ETC_134");
    if (User().Nick().empty()) rules += "\n" + Util::UIText("UI_ETC_138");
    labelWhy->SetText(rules);
    Invite();
}

// The invitation takes the place of the last name's fault once the player types another.
void NickNamePanel::Invite() {
    labelNickName->tint = Util::ConvertColor("89,154,174,255");
    labelNickName->SetText(Util::UIText("UI_ETC_132"));
}

// Runs from UpdateAsset as well, so the cover goes or returns as the player's diamonds change.
void NickNamePanel::SetSubmitBtn() {
    objCover->SetActive(!IsAffordable());
}

std::string NickNamePanel::BannedText(const std::string&) const {
    return Util::UIText("__nick_banned");
}

void NickNamePanel::ClickNickUpdateBtn() {
    const std::string nick = inputBox->Value();
    const std::string banned = Util::GetCheckProhibitText(nick);
    // The input box submits here too, past the button and its cover, so the price is tested again.
    if (!IsAffordable() || IsClosing()) return;
    // Whatever the label says other than the invitation counts as a fault. After a rejected name
    // the box is empty, and the length test below would put its own text over that reason.
    const bool isRefused = labelNickName->GetText() != Util::UIText("UI_ETC_132");
    if (nick.empty() && isRefused) return Core::PlayRefusal();  // a second tap must not take the reason away
    // Counts code points, not bytes: a single é may take two bytes in UTF-8 but is still too
    // short. Warn leaves the input in place, so the player can add to it.
    if (Text::ToCodePoints(nick).size() < SHORTEST_NAME) return Warn(Util::UIText("UI_ETC_135"));
    if (Util::CheckSpecialText(nick)) return RejectInput(Util::UIText("UI_ETC_136"));
    if (!banned.empty()) return RejectInput(BannedText(banned));
    if (nick == User().Nick()) return RejectInput(Util::UIText("__nick_same"));
    Send(nick);
}

void NickNamePanel::Send(const std::string& nick) {
    // The panel may be gone when the answer comes. Only closing it depends on the lease; the name,
    // the account panel and the message are dealt with either way.
    const auto take = [self = Lease(this), nick](const NickUpdate::Ack& ack) {
        Take(nick, ack);
        App::UI::Panel& panels = Global::UI::Panel();
        if (const auto account = panels.As<AccountInfoPanel>(UI_PANEL::ACCOUNT_INFO_PANEL)) account->SetNickName();
        panels.ShowMessage(Util::UIText("UI_NICK_CONFIRM_TEXT"));
        if (self) self->EndPanelImmediately();
    };
    const auto refused = [self = Lease(this)](const std::string& result) {
        self ? self->Refuse(result) : App::Net::ShowRefusal(result);
    };
    Ask<NickUpdate>(Make<NickUpdate::Req>(nick), take, refused, {.gate = &sending});
}

void NickNamePanel::Refuse(const std::string& result) {
    // Results with this prefix are text keys about the name and go into the label; others get the
    // general refusal and leave the input as it is.
    const bool isAboutTheName = result.starts_with("__nick_");
    isAboutTheName ? RejectInput(Util::UIText(result)) : App::Net::ShowRefusal(result);
}

void NickNamePanel::Warn(const std::string& why) {
    Core::PlayRefusal();
    labelNickName->tint = Util::ConvertColor("255,0,0,255");
    labelNickName->SetText(why);
}

// Empties the box before it warns: should that count as a change, Invite would run and write over
// the reason.
void NickNamePanel::RejectInput(const std::string& why) {
    inputBox->SetValue("");
    Warn(why);
}
