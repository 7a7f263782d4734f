/*
 * Reports the results of fights that still wait to be told to the server: a duel, a raid and a
 * tower win. Each is looked up in UntoldFights and sent on its own, so a missing one does not hold
 * up the others. The answers arrive in callbacks, which for raid and tower refresh the lobby
 * concerned.
 */
#include "screens/lobbies/OldFights.h"

#include "model/rules/Duels.h"
#include "model/rules/Raids.h"
#include "model/rules/Tower.h"
#include "model/rules/UntoldFights.h"
#include "screens/kingdom/CKPanel.h"
#include "screens/raid/RaidPanel.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"

using App::Enum::UI_PANEL;
using App::Net::KingdomClear, App::Net::PvPGameEnd, App::Net::RaidBossEnd;
using Global::UI::Panel;

namespace {

constexpr App::Net::AskOptions QUIETLY{.reads = true};  // one more answer that gets lost is no reason to load anew

// Whatever came, the server knows how things stand.
void RefreshRaid() {
    // The answer can come when there is no raid lobby to be had; the pointer is then null and
    // nothing is refreshed.
    if (auto* lobby = Panel().As<RaidPanel>(UI_PANEL::RAID_PANEL)) lobby->AskAnew();
}

void RefreshTower() {
    if (auto* lobby = Panel().As<CKPanel>(UI_PANEL::CK_PANEL)) lobby->ShowPlace();
}

}  // namespace

void TellOldFights() {
    const auto& untold = App::Data::UntoldFights::Inst();
    // Nothing is done here with the answer to a duel, unlike those to the raid and the tower.
    if (const auto duel = untold.Waiting<PvPGameEnd>())
        App::Data::ReportDuel(
            duel, [](const auto&) {}, App::Net::SILENTLY, QUIETLY);
    if (const auto fight = untold.Waiting<RaidBossEnd>())
        App::Data::ReportFight(
            fight, [](const auto&) { RefreshRaid(); }, [](const auto&) { RefreshRaid(); }, QUIETLY);
    if (const auto win = untold.Waiting<KingdomClear>()) {
        const auto taken = [](const KingdomClear::Ack& ack) {
            Panel().ShowPanel(App::UI::RewardsOpening{.rewards = {ack.rewards}});
            RefreshTower();
        };
        // An expired report leaves the tower's lobby as it is; other refusals redraw it.
        const auto refused = [](const std::string& result) {
            if (result != App::Net::Result::EXPIRED) RefreshTower();
        };
        App::Data::ReportWin(win, taken, refused, QUIETLY);
    }
}
