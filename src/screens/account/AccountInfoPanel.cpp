/*
 * Fills the party's page and keeps it current while it is open. OnCreate ties the tabs to their
 * groups; Init writes the data, picks the first tab and starts Follow, which renews the dots and
 * the figures in view on a repeating call. Tab changes arrive in OnTab, which hands them to the
 * group behind the tab. The achievement group and the badges find this panel above them and call
 * back into it after a claim or a click.
 */
#include "screens/account/AccountInfoPanel.h"

#include "core/numbers/BigInteger.h"
#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/social/Guild.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "screens/account/AccountIconItem.h"
#include "screens/account/goals/AccountAchievementGroup.h"
#include "screens/account/seals/AccountUserProfileGroup.h"
#include "screens/account/seals/SealPicture.h"
#include "screens/account/sheet/AccountDescriptionGroup.h"
#include "screens/main/MainPanel.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/Rows.h"

DESCRIBE(AccountInfoPanel) {
    FIELD(accountDescriptionGroup, accountUserProfileGroup, accountAchievementGroup, tabs, SPAccountIcon, LBUserLevel,
          LBNickName, LBPartyInfoTitle, GOCloseBtn, GONickUpdateBtn, GOImpartGrp, GOIconListGrp);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GONickUpdateBtn, ClickNickUpdateBtn);
    // Both are started by name, through CallRepeating and CallLater, so whoever renames one must
    // change the strings too.
    METHOD(HideBubble, Follow);
}

using enum App::Enum::UI_PANEL;
using enum App::Enum::UI_TAB_TYPE;
using Global::Data::User;

namespace {

constexpr float BUBBLE_SECONDS = 2.5f;

void ShowDotOnMainScreen() {
    if (const auto main = Global::UI::Panel().As<MainPanel>(MAIN_PANEL)) main->RefreshAccountAlarm();
}

}  // namespace

void AccountInfoPanel::OnCreate() {
    const Ref<Node> goals = accountAchievementGroup->GetNode();
    // Honours and lessons share one node. OnTab passes the tab on, and the group chooses its list
    // by it.
    pages.Bind(tabs,
               {{TAB_ACCOUNT_INFO, {accountDescriptionGroup->GetNode()}},
                {TAB_ACCOUNT_PROFILE, {accountUserProfileGroup->GetNode()}},
                {TAB_ACCOUNT_ACHIEVEMENTS, {goals}},
                {TAB_ACCOUNT_MISSIONS, {goals}}},
               On(this, &AccountInfoPanel::OnTab));
}

void AccountInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    SetData();
    CheckNotify(true);
    CallRepeating("Follow", 1, 1);
}

void AccountInfoPanel::Follow() {
    // The repeating call goes on while the panel is hidden, so this test spares the work then.
    if (!IsShown()) return;
    CheckNotify(false);
    if (accountAchievementGroup->GetNode()->IsActive()) accountAchievementGroup->Refresh();
    accountDescriptionGroup->Follow();
}

// The account may have been loaded anew.
void AccountInfoPanel::Reload() {
    SetData();
    pages.Open(pages.Now());
    // False keeps the player on the present tab; true would jump to whatever can be claimed.
    CheckNotify(false);
}

void AccountInfoPanel::ClickCloseBtn(const Ref<Node>& button) {
    ShowDotOnMainScreen();
    TSBasePanel::ClickCloseBtn(button);
}

void AccountInfoPanel::SetData() {
    LBUserLevel->SetText(Text::Of(User().PartyLv()));
    ShowSeal(*SPAccountIcon, User().CurrentSealIcon());
    SetNickName();
    const std::string map = User().IsPlayingMap() ? User().CurrentMapName() : Util::UIText("Map_Name_01");
    LBPartyInfoTitle->SetText(Text::Format(Util::UIText("UI_ACCOUNT_INFO_01"), map));
    SetAccountIconList();
    accountDescriptionGroup->SetData();
    AskContribution();
}

void AccountInfoPanel::SetNickName() {
    const std::string& nick = User().Nick();
    LBNickName->SetText(nick.empty() ? Util::UIText("UI_ETC_103") : nick);
    GOImpartGrp->SetActive(nick.empty());
}

void AccountInfoPanel::RefreshIcon() {
    ShowSeal(*SPAccountIcon, User().CurrentSealIcon());
    Global::UI::Panel().SetAccountInfo();
}

void AccountInfoPanel::SetUserProfileData(TBL::Data::CCharSeal seal) {
    accountUserProfileGroup->SetData(seal);
}

void AccountInfoPanel::SetUserProfile() {
    accountUserProfileGroup->CheckUserProfile();
}

void AccountInfoPanel::CheckNotify(bool isOpen) {
    const bool honours = Global::Notifier().AchiNotify(), lessons = Global::Notifier().TutoNotify();
    // Lessons go before honours: if both have something to claim, the page opens on the lessons,
    // and with neither it opens on the account's record.
    if (isOpen) pages.Open(lessons ? TAB_ACCOUNT_MISSIONS : honours ? TAB_ACCOUNT_ACHIEVEMENTS : TAB_ACCOUNT_INFO);
    pages.At(TAB_ACCOUNT_ACHIEVEMENTS)->SetAlarm(honours);
    pages.At(TAB_ACCOUNT_MISSIONS)->SetAlarm(lessons);
    CheckNotifyProfile();
}

void AccountInfoPanel::CheckNotifyProfile() {
    pages.At(TAB_ACCOUNT_PROFILE)->SetAlarm(Global::Notifier().ProfileNotify());
    ShowDotOnMainScreen();
}

void AccountInfoPanel::OnTab(App::Enum::UI_TAB_TYPE tab) {
    if (tab == TAB_ACCOUNT_INFO) return accountDescriptionGroup->SetFocus();
    if (tab != TAB_ACCOUNT_PROFILE) return accountAchievementGroup->Init(tab);
    if (Global::Notifier().ProfileNotify()) {
        // Opening the profile tab stores the present count in the settings. The dot is cleared by
        // hand here, so it goes at once and does not wait for the next Follow.
        Global::Info().SetProfileCount(Global::Notifier().getCheckUserProfileCount());
        pages.At(TAB_ACCOUNT_PROFILE)->SetAlarm(false);
    }
    SetUserProfile();
}

void AccountInfoPanel::AskContribution() {
    // Without a guild nothing is asked, and the guild gold label is left as it is.
    if (User().Guild() == 0 || User().GuildUUID.empty()) return;
    const auto take = [self = Lease(this)](const std::exception*, const Ref<App::Net::AckBase>& reply) {
        const auto mine = reply.As<App::Net::GuildContribution::Ack>()->data.GetOr(User().GuildUUID);
        int64_t sum = 0;
        // The amounts of all kinds are added up in 64 bits: 300 of one and 200 of another make
        // 500.
        for (const auto& [kind, amount] : mine) sum += amount;
        if (self) self->accountDescriptionGroup->SetGuildGold(BigInteger(sum).ToDisplay());
    };
    Global::Data::Guild().GetNowContribution(take);
}

void AccountInfoPanel::ClickNickUpdateBtn() {
    Global::UI::Panel().ShowPanel(NICK_NAME_PANEL);
}

void AccountInfoPanel::SetAccountIconList() {
    // Closes the open bubble and stops its timer before the rows are filled again, so neither
    // lives on for a row that has been set anew.
    HideBubble();
    const auto levels = Table::Reader().AccountLv.Values();
    const auto items =
        Rows<AccountIconItem>(GOIconListGrp, Template::Find("UI/Account/AccountIconItem"), levels.size());
    for (size_t i = 0; i < items.size(); ++i) items[i]->Init(levels[i]);
}

void AccountInfoPanel::ClickAccountIcon(const Ref<AccountIconItem>& item) {
    // This also cancels the timer of the bubble before. Otherwise a bubble opened 1 second after
    // another would be closed by the old timer after 1.5 seconds instead of 2.5.
    HideBubble();
    nowBubble = item;
    nowBubble->SetActiveBubble(true);
    CallLater("HideBubble", BUBBLE_SECONDS);
}

void AccountInfoPanel::HideBubble() {
    CancelCall("HideBubble");
    // The lease is empty when no bubble is open or the badge is gone, so this may be called at any
    // time, also twice.
    if (nowBubble) nowBubble->SetActiveBubble(false);
    nowBubble = {};
}
