/*
 * Handles the buttons around the main screen: it opens panels, asks the server where a panel needs
 * fresh data, and sets the icons and alarms beside them. Clicks that lead to another panel mostly
 * pass through Open, which folds the main menu first. The hot deal is tracked by its end time: the
 * end last seen is kept in Prefs per user and compared with the current one. The two Load methods
 * take a server's result and reply, store the data and replace the guild panel with the raid or
 * mission panel.
 */
#include "core/json/NJson.h"
#include "core/links/Application.h"
#include "core/links/Refusal.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/system/Prefs.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/TableLayout.h"
#include "model/rules/MissionUtil.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "net/connection/RunningEvents.h"
#include "net/operations/Guilds.h"
#include "net/operations/Progress.h"
#include "net/operations/Raids.h"
#include "net/records/EventMap.h"
#include "platform/manager/VRELManager.h"
#include "screens/heroes/GameInfoPanel.h"
#include "screens/main/MainPanel.h"
#include "screens/main/groups/MainPanelPVPAssetInfoGroup.h"
#include "tables/Tables.h"
#include "tables/lookups/Sleeping.h"
#include "tables/rows/CEvent.h"
#include "ui/helpers/Alarms.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/GuildOpenings.h"
#include "ui/widgets/ZYUISoundPlay.h"

namespace {

using enum App::Enum::UI_PANEL;
using App::Enum::CHAR_INFO_PANEL_TYPE;
using App::Enum::SHOP_PANEL_TYPE;

constexpr float COLUMN_TOP = 102, COLUMN_TOP_BELOW_PVP = 158;

TBL::Data::CEvent WebEvent() {
    const auto& events = Global::Events();
    return events ? events->GetEvent(App::Enum::SHOP_EVENT::VREL_WEB_CUSTOM_VIEW, 0) : TBL::Data::CEvent();
}

// Above a window the purse may also hang above a message, which must be read first.
bool IsMessageOpen() {
    constexpr App::Enum::UI_PANEL MESSAGES[] = {POPUP_PANEL, RESULT_POPUP_PANEL, CONFRIM_PANEL};
    return std::ranges::any_of(MESSAGES, [](auto panel) { return Global::UI::Panel().IsOpen(panel); });
}

// Zero stands for no deal, which the alarm and the shop button both rely on.
int64_t HotDealEnd() {
    const auto& deal = Global::Data::User().HotDeal();
    return deal ? deal->TTL() : 0;
}

// The user's id is part of the key, so accounts on one device keep separate marks.
std::string HotDealKey() {
    return "HotDealTTL" + Global::Data::User().Uid();
}

}  // namespace

void MainPanel::Open(UI_PANEL id, Args arguments) {
    HideMainMenu();
    Global::UI::Panel().ShowPanel(id, std::move(arguments));
}

void MainPanel::OpenHeroes(CHAR_INFO_PANEL_TYPE page) {
    Open(GAME_INFO_PANEL, {GameInfoPanel::Opening{page}});
}

void MainPanel::EventController(const Ref<Node>& sender) {
    if (!sender) return;
    // Checked before the click sound, so that a blocked purse gives the refusal alone.
    if (sender == plusDiamondButtonGroup && IsMessageOpen()) return Core::PlayRefusal();
    if (const auto sound = sender->Get<ZYUISoundPlay>()) sound->OnApply();
    if (sender == accountIconGroup) {
        Global::UI::Panel().ShowPanel(ACCOUNT_INFO_PANEL);
    } else if (sender == plusDiamondButtonGroup) {
        Global::UI::Panel().GoToShop(SHOP_PANEL_TYPE::CASH);
    } else if (sender == shopInfoPanelBtn) {
        ShopInfoBtnClick();
    }
}

// Leads to the WEAPON tab once per deal. With 0 saved and a deal ending at 5000, the first click
// saves 5000 and opens the tab; the second finds both equal and opens the plain shop. Without a
// deal and with nothing saved, 0 equals 0, which also gives the plain shop.
void MainPanel::ShopInfoBtnClick() {
    if (HotDealEnd() == GetHotDealTTL()) return Open(SHOP_PANEL);
    SaveHotDealTTL(HotDealEnd());
    Open(SHOP_PANEL, {App::UI::ShopOpening{.tab = SHOP_PANEL_TYPE::WEAPON}});
}

void MainPanel::StartNextPvP() {
    pvpAssetInfoGroup->ClickPvPStartBtn();
}

void MainPanel::CharInfoPanelBtnClick() {
    OpenHeroes(CHAR_INFO_PANEL_TYPE::CHAR);
}

void MainPanel::ArmsInfoPanelBtnClick() {
    OpenHeroes(CHAR_INFO_PANEL_TYPE::WEAPON);
}

void MainPanel::PetBtnClick() {
    OpenHeroes(CHAR_INFO_PANEL_TYPE::PET);
}

void MainPanel::QuestPanelBtnClick() {
    HideMainMenu();
    Core::Application::Inst().TellAll();  // a quest may count it
    // The answer may come after the screen has gone, so the lease is tested before the panel
    // opens; the quest list is stored either way.
    const auto take = [screen = Lease(this)](const App::Net::DailyQuestList::Ack& ack) {
        Global::Data::User().SetDailyQuest(ack.dailyQuestList);
        if (screen) Global::UI::Panel().ShowPanel(DAILY_QUEST_PANEL);
    };
    Ask<App::Net::DailyQuestList>(Make<App::Net::DailyQuestList::Req>(), take, {.covered = true, .mayGetLost = true});
}

void MainPanel::WebEventPanelBtnClick() {
    if (const auto event = WebEvent()) VRELManager::shared()->promotionShowCustomView(event.ShopMessage());
}

void MainPanel::UpdateTopRightIcons() {
    questPanelBtn->SetActive(!Global::Notifier().IsDailyQuestAllClear());
    Global::Info().IsWebEventActive = static_cast<bool>(WebEvent());
    webPanelBtn->SetActive(Global::Info().IsWebEventActive);
    // Comes last, because the grid has to be laid out after both icons have been switched on or
    // off.
    tableRightGrid->Reposition();
}

// The column starts at 158 while the PvP group is visible and at 102 otherwise, so this has to run
// again when that group is shown or hidden.
void MainPanel::SetRightGrid() {
    Node& column = *tableRightGrid->GetNode();
    column.placement.top = pvpAssetInfoGroup->GetNode()->IsActiveInHierarchy() ? COLUMN_TOP_BELOW_PVP : COLUMN_TOP;
    Layout::Refresh(column);
}

void MainPanel::RefreshQuestAlarm() {
    DailyNotiSetActive(Global::Notifier().DailyQuestNotify());
}

void MainPanel::SetCharacterButtonAlarm() {
    notiIconCharacter->SetActive(charPanelBtn->IsActive() && Util::CheckWeaponTransAlarm());
}

// A deal that has run out means that a new one waits.
void MainPanel::SetHotDealAlarm() {
    // The lower bound keeps a missing deal quiet: its 0 would otherwise count as long run out.
    hotDealAlarm->SetActive(HotDealEnd() >= 1 && HotDealEnd() < Global::Utils().Secs());
}

int64_t MainPanel::GetHotDealTTL() {
    // A text that is no number counts as 0, the same value as no deal.
    return TryParseInt64(Prefs::GetString(HotDealKey())).value_or(0);
}

void MainPanel::SaveHotDealTTL(int64_t ttl) {
    Prefs::SetString(HotDealKey(), std::to_string(ttl));
    if (auto* main = Global::UI::Panel().As<MainPanel>(UI_PANEL::MAIN_PANEL)) main->SetHotDealAlarm();
}

// True once more than the item's cooldown has passed since the sleep began. With a cooldown of
// 3600 and a start at 1000, that is from 4601 on, as exactly 3600 is not enough.
bool MainPanel::CheckGoodnight() {
    const auto& user = Global::Data::User();
    if (user.PartyLv() < Table::Const("SleepMode_Level_Limit")) return false;
    const auto night = Util::GetShopItem();
    return night && night.Cooltime() < Global::Utils().Secs() - user.Sleep()->begin;
}

// A closed raid still opens the panel, but without decoding a reply or touching the stored raid
// info. Other failures show a refusal and leave the guild panel open.
void MainPanel::LoadRaidPanel(const std::string& result, const std::string& reply) {
    if (result != "success" && result != "__raid_closed") return App::Net::ShowRefusal(result);
    auto& panels = Global::UI::Panel();
    if (panels.IsOpen(GUILD_PANEL)) panels.End(GUILD_PANEL);
    if (result != "success") return panels.ShowPanel(RAID_PANEL);
    const auto ack = NJson::Decode<App::Net::RaidBossInfo::Ack>(reply);
    Global::Data::User().SetRaidInfo(ack);
    panels.ShowPanel(App::UI::RaidOpening{ack});
}

void MainPanel::LoadMissionPanel(const std::string& result, const std::string& reply) {
    // Unlike the raid, a failure here ends without a message.
    if (result != "success") return;
    App::Data::Take(*NJson::Decode<App::Net::GuildMissionList::Ack>(reply));
    auto& panels = Global::UI::Panel();
    if (panels.IsOpen(GUILD_PANEL)) panels.End(GUILD_PANEL);
    panels.ShowPanel(MISSION_PANEL);
}
