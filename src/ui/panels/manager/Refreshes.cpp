/*
 * Carries changes in the player's state to the screens that show them. Callers name what changed;
 * the methods here look the screen up by id, cast it to the interface they need and pass the
 * change on. When the lookup gives nothing, the screen part is skipped quietly, so callers need
 * not know what is open. Some methods ask Loaded instead, which also finds a screen that is built
 * but closed at the moment.
 */
#include "core/settings/CInfo.h"
#include "model/units/Helper.h"
#include "model/user/User.h"
#include "net/connection/ServerNotices.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/rows/CFacebookShare.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/EventScreens.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/views/Data.h"

namespace App::UI {

using enum Enum::UI_PANEL;

// A dungeon ticket marks the main screen alone. ACHIEVEMENT matches neither branch and changes
// nothing here; other types refresh the open menu and the main screen's gift button.
void Panel::NotifyUI(Enum::UI_NOTIFY notiType) {
    if (notiType == Enum::UI_NOTIFY::DUNGOUN_TICKET) {
        if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetNotify();
    } else if (notiType != Enum::UI_NOTIFY::ACHIEVEMENT) {
        if (auto* menu = As<IOpenMenuPanel>(OPEN_MENU_PANEL)) menu->UpdateNotifiedInfo();
        if (auto* main = As<Net::GiftButtonScreen>(MAIN_PANEL)) main->SetGiftButton();
    }
}

// Loaded finds the chat even when it is not among the open panels, so it is shut in that state
// too.
void Panel::CloseChating() {
    if (const auto chat = Loaded(GUILD_CHATING_PANEL).As<IGuildChatingPanel>()) chat->Shut();
}

// The two values are stored before the lookup, so they are kept even while there is no main screen
// to show them.
void Panel::UpdateProcessBar(float process, float CoolTime, bool isReward) {
    prevTime = process;
    prevCoolTime = CoolTime;
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->HelperProcess(process, CoolTime, isReward);
}

// Without a helper the button stays as it is.
void Panel::RefreshHelperButton() {
    const Ref<App::Data::Helper>& helper = Global::Data::User().Helper();
    if (auto* main = As<IMainPanel>(MAIN_PANEL); main && helper) main->SetRefrashCharBtn(helper->Idx());
}

// The updates share one Guard and run in order: if one throws, those after it are skipped, the
// menu's included.
void Panel::RefreshMainPanelAlarm() {
    Guard("the main screen's red dots", [this] {
        if (auto* main = As<IMainPanel>(MAIN_PANEL)) {
            main->SetCharacterButtonAlarm();
            main->SetHotDealAlarm();
            main->SetGoodnightAlarm();
            main->RefreshAccountAlarm();
            main->RefreshQuestAlarm();
        }
        if (auto* menu = As<IOpenMenuPanel>(OPEN_MENU_PANEL)) menu->UpdateNotifiedInfo();
    });
}

void Panel::SetStageInfo(int stage) {
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetStageInfo(stage, false);
    if (auto* menu = As<IOpenMenuPanel>(OPEN_MENU_PANEL)) menu->UpdateUI();
}

void Panel::SetAccountInfo() {
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->RefreshAccountIcon();
}

void Panel::SetAccountFrame() {
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->RefreshAccountFrame();
}

void Panel::SetRageInfo(int count, float RageGuage) {
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetRageInfo(count, RageGuage);
}

void Panel::SetNextStage(bool isView) {
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetNextStage(isView);
}

void Panel::UpdateGameSpdBuff() {
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetGameBuffData(false, false);
}

// This goes through BasePanel itself and needs no cast, so whatever control is open under
// MAIN_PANEL receives it.
void Panel::UpdateCharInfo(int charIdx) {
    if (const Ref<BasePanel> main = GetActiveBasePanel(MAIN_PANEL)) main->UpdateCharInfo(charIdx, true);
}

void Panel::RefreshCharInfo(int idx, bool resetList) {
    for (const Id id : {GAME_INFO_PANEL, GRADE_UP_PANEL})
        if (const Ref<BasePanel> info = GetActiveBasePanel(id)) info->UpdateCharInfo(idx, resetList);
}

// The unit index is not used: the screen refreshes its icon as a whole. Loaded is asked here, so a
// closed but built screen is brought up to date as well.
void Panel::UpdateUnit(int) {
    if (const auto info = Loaded(GAME_INFO_PANEL).As<IGameInfoPanel>()) info->RefrashIcon();
}

void Panel::RefreshCharPanelInfo(int charIdx, bool isSkill) {
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->Refresh(charIdx, isSkill);
}

void Panel::RefreshCostumePanelInfo() {
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->RefreshCostume();
}

void Panel::UnselectWeapon(int weaponIdx) {
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->UnselectWeapon(weaponIdx);
}

void Panel::SelectPetWeapon(int weaponIdx) {
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->SelectPetWeapon(weaponIdx);
}

void Panel::SetWeaponInfo(int weaponIdx, bool isHoly, bool isHelper) {
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->SetWeaponInfo(weaponIdx, isHoly, isHelper);
}

// The helper button sits on the main screen, not on the one that equips, so it needs its own
// refresh after a weapon changes.
void Panel::EquipWeapon(int weaponIdx) {
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->EquipWeapon(weaponIdx);
    RefreshHelperButton();
}

void Panel::RefrashWeapon(int weaponIdx) {
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->RefrashWeapon(weaponIdx, false);
    RefreshHelperButton();
}

void Panel::RefreshPetWeapon() {
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->RefreshPetWeapon();
}

void Panel::RefreshWeaponInfo() {
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->RefreshWeaponInfo();
}

void Panel::RefreshWeaponTransAlarm() {
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->RefreshWeaponTransAlarm();
    if (auto* main = As<IMainPanel>(MAIN_PANEL)) main->SetCharacterButtonAlarm();
}

// InitWeapon comes first, so that the screen refreshes after the weapon data behind it has been
// set up anew.
void Panel::ForceRefrashWeapon() {
    Global::UI::Data().InitWeapon();
    if (auto* info = As<IGameInfoPanel>(GAME_INFO_PANEL)) info->RefrashWeapon(0, true);
    RefreshHelperButton();
}

// Tells whether a share may be offered. Either refusal in the options rules it out, and so does a
// used-up daily limit: with a limit of 3, the third share of the day makes 3 <= 3 true and ends
// it. FbPost must be there by the time this is called.
bool Panel::CheckFacebook(int type, int value, int value2) const {
    const Core::LocalOpiton& option = Global::Info().LocalOption();
    if (option.FBShareOndayDeny() || option.FBShareEveryDeny()) return false;
    if (Table::Const("Daily_FacebookShare_Limit") <= static_cast<float>(Global::Data::User().FbPost()->Count()))
        return false;
    // A weapon must match a row exactly. Other types take value to value2 as a step that leaves
    // out its start and includes its end: a row at 20 fits the step from 10 to 20, but not the
    // following one from 20 to 30, so a milestone is not met twice.
    return std::ranges::any_of(Table::GenData().FacebookShare[type], [&](const auto& row) {
        return type == ShareOpening::WEAPON ? row.Option() == value : value < row.Option() && row.Option() <= value2;
    });
}

}  // namespace App::UI
