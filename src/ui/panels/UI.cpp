/*
 * Connects events of the player, the guild and the running mode to the one panel manager, so that
 * its methods run when they are raised. SetMode, SetAssetMode and SetBattleEvt choose the events,
 * and Bind joins each to its method.
 */
#include "ui/panels/UI.h"

#include "battle/managers/Battle.h"
#include "engine/base/Service.h"
#include "model/social/Guild.h"
#include "model/user/User.h"
#include "ui/panels/Panel.h"

namespace App::Manager {

using App::UI::Panel;

namespace {

template <class... A, class Method>
void Bind(Event<A...>& event, Method method) {
    // Method is deduced apart from the event's arguments; On ties it to the panel manager.
    event.Add(On(&Global::UI::Panel(), method));
}

}  // namespace

void UI::SetMode() {
    Data::User& user = Global::Data::User();
    Bind(user.LevelUpEvt, &Panel::PCLevelUpEvt);
    Bind(user.GradeUpEvt, &Panel::PCGradeUpEvent);
    // The wallet is bound through SetAssetMode, so both ways in use the same handler.
    SetAssetMode();
    Bind(user.AddUnitEvt, &Panel::PCUpdate);
    Bind(user.AddWeaponEvt, &Panel::AddWeapon);
    Bind(user.AddBoxEvt, &Panel::SetBattleBoxIcon);
    Bind(user.AddAchiEvt, &Panel::AchiEvt);
    Bind(user.InboxEvt, &Panel::InboxEvt);

    Data::Guild& guild = Global::Data::Guild();
    Bind(guild.ChatRecvEvt, &Panel::GuildChatEvt);
    Bind(guild.UpdateDataEvt, &Panel::GuildDataUpdateEvt);
    Bind(guild.MemNotifyEvt, &Panel::GuildInOutEvt);
}

void UI::SetAssetMode() {
    Bind(Global::Data::User().AssetEvt, &Panel::AssetEvt);
}

void UI::SetBattleEvt() {
    // Now() is dereferenced at once, so a mode must be running before this call.
    Game::GameMode& mode = *Global::Manager::Battle().Now();
    Bind(mode.LoadEvent, &Panel::StageLoadEvt);
    Bind(mode.ClearEvent, &Panel::StageClearEvt);
    Bind(mode.EndEvent, &Panel::StageEndEvt);
    Bind(mode.OffRewardEvent, &Panel::OpenOfflineReward);
    Bind(mode.PcDeadEvent, &Panel::DeadPcEvt);
    Bind(mode.PcSkill, &Panel::SkillEvt);
    Bind(mode.SystemPopup, &Panel::SystemPopupEvt);
    Bind(mode.PcBattleEnter, &Panel::BattleEnterPcEvt);
}

}  // namespace App::Manager

App::Manager::UI& Global::Manager::UI() {
    return Service<App::Manager::UI>();
}
