/*
 * Runs the guild's hub, a panel of five tabs led by GuildPages, the two shops sharing one. Init
 * takes over the guild record, OpenAniEndEvent opens the first tab, and from then on OnTab leaves
 * the old page and starts the new one. SetData redraws the frame and refreshes the page in front.
 * OnDisable winds everything up once per opening, with guildInfoAck telling whether there is an
 * opening to end. While isGoldenBell is set, the page is neither refreshed nor reloaded.
 */
#include "screens/guild/GuildPanel.h"

#include "core/enums/SHOP_PANEL_TYPE.h"
#include "core/time/CUtils.h"
#include "engine/draw/Label.h"
#include "model/social/Guild.h"
#include "model/social/GuildTreasury.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/guild/GuildInfoGrp.h"
#include "screens/guild/GuildMainGrp.h"
#include "screens/guild/shops/GuildShopGrp.h"
#include "screens/help/HelpInfoPanel.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"

DESCRIBE(GuildPage) {}

DESCRIBE(GuildPanel) {
    FIELD(tabs, guildMainGrp, guildInfoGrp, guildRankGrp, guildShopGrp, guildDonationGrp);
    FIELD(GOCloseBtn, GODiaplus, GOInfoBtn, GOHider, LBGuildName, LBGuildCoinValue);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GODiaplus, OnClickShopPanel);
    CLICK(GOInfoBtn, OnClickInfoPanel);
    METHOD(MoveTab, RefreshListIcon);
}

namespace {

using App::Net::GuildGoldGet;
using App::Net::GuildInfoGet;
using Global::Data::Guild;
using enum App::Enum::UI_TAB_TYPE;

}  // namespace

GuildPanel& GuildPage::Hub() const {
    // A page must sit below the hub's node, since the result is dereferenced at once.
    return *GetNode()->GetAbove<GuildPanel>();
}

void GuildPanel::OnCreate() {
    const Ref<Node> main = guildMainGrp->GetNode(), shops = guildShopGrp->GetNode();
    pages.Bind(tabs,
               {{TAB_GUILD_MAIN, {main, guildInfoGrp->GetNode()}},
                {TAB_GUILD_MEMBERS, {main, guildRankGrp}},
                {TAB_GUILD_MASTER_SHOP, {shops, guildShopGrp->MasterShop()}},
                {TAB_GUILD_BELL_SHOP, {shops, guildShopGrp->BellShop()}},
                {TAB_GUILD_DONATIONS, {guildDonationGrp}}},
               On(this, &Self::OnTab));
}

Ref<GuildPage> GuildPanel::PageOf(GuildTab tab) const {
    switch (tab) {
        case TAB_GUILD_MEMBERS: return guildRankGrp->Get<GuildPage>();
        case TAB_GUILD_MASTER_SHOP:
        case TAB_GUILD_BELL_SHOP: return guildShopGrp;
        case TAB_GUILD_DONATIONS: return guildDonationGrp->Get<GuildPage>();
        // The main tab ends here, and so would a tab without a case of its own.
        default: return guildInfoGrp;
    }
}

void GuildPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    page = nullptr;
    Ring(false);
    // Taken before the test for a member record, because OnDisable cleans up only while it holds
    // one.
    guildInfoAck = data.Get<Opening>(0).info;
    if (!Guild().Self()) return EndPanel();
    Guild().GuildGold()->SetCost(std::to_string(guildInfoAck->golds));
}

void GuildPanel::OpenAniEndEvent() {
    TSBasePanel::OpenAniEndEvent();
    pages.Open(TAB_GUILD_MAIN);
    SetData();
}

// Every way of closing hides the hub; only some go through EndPanel. It is also hidden when it is made. A lobby that
// was entered from it goes on following the guild.
void GuildPanel::OnDisable() {
    if (!std::exchange(guildInfoAck, nullptr)) return;
    const auto& panels = Global::UI::Panel();
    const bool isInLobby = panels.IsOpen(UI_PANEL::RAID_PANEL) || panels.IsOpen(UI_PANEL::MISSION_PANEL);
    if (!isInLobby) Guild().SetVisible(false);
    // The field is emptied before Leave runs, so a redraw set off from there finds no page to
    // refresh.
    if (page) std::exchange(page, nullptr)->Leave();
    for (const Ref<GuildPage>& each : OwnNode().GetAllBelow<GuildPage>()) each->EndPanel();
    Ring(false);
    auto* chat = Global::UI::Panel().As<App::UI::IGuildChatingPanel>(UI_PANEL::GUILD_CHATING_PANEL);
    if (!chat) return;
    chat->SetChatNotify(false);  // the hub shows the talk, too
    chat->SetDonationNotified();
}

// Whatever changes the guild may have cost or brought it gold, which the page in front is to know.
void GuildPanel::SetData() {
    if (!Guild().Self()) return EndPanel();
    // The answer comes later, so SetAsset below draws the gold known so far and runs again when it
    // arrives.
    GetGuildGold();
    LBGuildName->SetText(Guild().Data()->name);
    SetAsset();
    guildMainGrp->SetData();
    if (page && !isGoldenBell) page->Refresh();
}

void GuildPanel::SetAsset() {
    LBGuildCoinValue->SetText(Guild().GuildGold()->Value().ToDisplay());
}

void GuildPanel::GetGuildGold() {
    const auto take = [self = Lease(this)](const GuildGoldGet::Ack& ack) {
        Guild().GuildGold()->SetCost(std::to_string(ack.golds));
        if (self) self->SetAsset();
    };
    Ask<GuildGoldGet>(Make<GuildGoldGet::Req>(), take, App::Net::SILENTLY, {.mayGetLost = true});
}

void GuildPanel::Reload() {
    // Goes through Leave and Init of the page already open, so it starts anew, unlike with
    // Refresh.
    if (page && !isGoldenBell) OnTab(pages.Now());
}

void GuildPanel::ClickTab(GuildTab tab) {
    pages.Turn(tab);
}

void GuildPanel::MoveTab(int index) {
    if (index == 0) ClickTab(TAB_GUILD_MAIN);
    if (index == 1) ClickTab(TAB_GUILD_MEMBERS);
}

// The shops are one page with two tabs.
void GuildPanel::OnTab(GuildTab tab) {
    // Moving between the two shop tabs runs Leave and then Init on the same object.
    if (page) page->Leave();
    page = PageOf(tab);
    page->Init();
    SetDonationNotify();
}

bool GuildPanel::IsDonationDue() {
    const App::Data::User& user = Global::Data::User();
    const LocalTime seen = App::UI::Data::GetDonationNotifyDate(), now = Global::Utils().ToLocalTime();
    // Needs all three: nothing donated today, a notice date other than today, and a weapon whose
    // GetWeaponMaxCount is above zero. With today's date noted there is no alarm, even if nothing
    // was donated.
    return user.GetTodayArmsDonationCount() <= 0 && !Global::CUtils::IsEqualDate(seen, now) &&
           std::ranges::any_of(user.WeaponInven(),
                               [](const auto& item) { return App::Data::GetWeaponMaxCount(item.second->Idx()) > 0; });
}

void GuildPanel::SetDonationNotify() {
    pages.At(TAB_GUILD_DONATIONS)->SetAlarm(IsDonationDue());
}

void GuildPanel::Ring(bool on) {
    // Init and OnDisable switch this off, so a ring cut short by closing does not hold up the
    // pages at the next opening.
    isGoldenBell = on;
    GOHider->SetActive(on);
}

void GuildPanel::EndPopups() {
    using enum UI_PANEL;
    // A further popup of the guild belongs in this list, or it stays open when the next one is
    // shown.
    for (const UI_PANEL popup :
         {GUILD_MSG_PANEL, GUILD_CREATE_PANEL, GUILD_COMMON_PANEL, GUILD_REWARD_INFO_PANEL, GUILD_ORE_CHALLENGE_PANEL})
        Global::UI::Panel().End(popup);
}

void GuildPanel::OnClickShopPanel() {
    Global::UI::Panel().GoToShop(App::Enum::SHOP_PANEL_TYPE::CASH);
}

void GuildPanel::OnClickInfoPanel() {
    constexpr int RULES_OF_GUILDS = 1;
    EndPopups();
    Global::UI::Panel().ShowPanel(HelpInfoPanel::Opening{.rules = RULES_OF_GUILDS});
}

void GuildPanel::RefreshGuildInfoGroup() {
    SetAsset();
    // Reaches the info page directly, so the season is redrawn even while another page is in
    // front.
    guildInfoGrp->SetMimicInfo();
}

void GuildPanel::RefreshListIcon() {
    guildMainGrp->RefreshChatIcon();
}

void GuildPanel::ResetChating() {
    guildMainGrp->ResetChating();
}

void GuildPanel::RefreshChatList() {
    guildMainGrp->RefreshChatList();
}

void GuildPanel::RefreshRaidInfo() {
    guildInfoGrp->SetRaid();
}

void GuildPanel::SetCandyCost() {
    guildInfoGrp->SetCandyCost();
}
