/*
 * Passes events on to the panel manager, one relay method for each event. All bindings go through
 * Bind, with this UI object as the owner, which is how a later call finds and replaces its earlier
 * handlers. The player and the guild are bound by SetMode, the running mode by SetBattleEvt.
 */
#include "battle/managers/UI.h"

#include "battle/managers/Battle.h"
#include "battle/managers/PanelRelays.h"
#include "core/links/Panels.h"
#include "model/social/Guild.h"
#include "model/user/User.h"

namespace App::Manager {

namespace {

// The panel manager is looked up when the event comes, so it may be put in place after the binding.
template <class Relay, class... A>
void Bind(const UI* owner, Event<A...>& event, Relay relay) {
    // Takes away whatever this owner has on the event, so an event can have only one relay per
    // owner: a second Bind replaces the first.
    event.RemoveOwnedBy(owner);
    event.Add(owner, [relay](A... arguments) {
        // When the panel manager does not implement PanelRelays, the event is dropped without an
        // error.
        if (auto* relays = dynamic_cast<PanelRelays*>(&Core::Panels::Inst())) (relays->*relay)(arguments...);
    });
}

}  // namespace

void UI::SetMode() {
    Data::User& user = Global::Data::User();
    Bind(this, user.LevelUpEvt, &PanelRelays::PCLevelUpEvt);
    Bind(this, user.GradeUpEvt, &PanelRelays::PCGradeUpEvent);
    SetAssetMode();
    Bind(this, user.AddUnitEvt, &PanelRelays::PCUpdate);
    Bind(this, user.AddWeaponEvt, &PanelRelays::AddWeapon);
    Bind(this, user.AddBoxEvt, &PanelRelays::SetBattleBoxIcon);
    Bind(this, user.AddAchiEvt, &PanelRelays::AchiEvt);
    Bind(this, user.InboxEvt, &PanelRelays::InboxEvt);

    Data::Guild& guild = Global::Data::Guild();
    Bind(this, guild.ChatRecvEvt, &PanelRelays::GuildChatEvt);
    Bind(this, guild.UpdateDataEvt, &PanelRelays::GuildDataUpdateEvt);
    Bind(this, guild.MemNotifyEvt, &PanelRelays::GuildInOutEvt);
}

void UI::SetAssetMode() {
    Bind(this, Global::Data::User().AssetEvt, &PanelRelays::AssetEvt);
}

void UI::SetBattleEvt() {
    // Binds to the mode that is current at this moment. After Battle::SetMode this has to be
    // called again, or the panels go on listening to the former mode and miss the new one.
    Game::GameMode& mode = *Global::Manager::Battle().Now();
    Bind(this, mode.LoadEvent, &PanelRelays::StageLoadEvt);
    Bind(this, mode.ClearEvent, &PanelRelays::StageClearEvt);
    Bind(this, mode.EndEvent, &PanelRelays::StageEndEvt);
    Bind(this, mode.OffRewardEvent, &PanelRelays::OpenOfflineReward);
    Bind(this, mode.PcDeadEvent, &PanelRelays::DeadPcEvt);
    Bind(this, mode.PcSkill, &PanelRelays::SkillEvt);
    Bind(this, mode.SystemPopup, &PanelRelays::SystemPopupEvt);
    Bind(this, mode.PcBattleEnter, &PanelRelays::BattleEnterPcEvt);
}

}  // namespace App::Manager

App::Manager::UI& Global::Manager::UI() {
    return Service<App::Manager::UI>();
}
