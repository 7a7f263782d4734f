/*
 * Sends the server the fights still waiting in UntoldFights and brings open lobbies up to date
 * with the answers. TellOldFights goes through duels, raid fights, dungeon stages and tower wins
 * in turn, each with its own handling of success and refusal. Panels are looked up when an answer
 * arrives and not when the question is sent, so a lobby that has closed meanwhile is simply passed
 * over.
 */
#include "screens/main/OldFights.h"

#include "core/enums/REWARD_TYPE.h"
#include "model/rules/Duels.h"
#include "model/rules/Dungeons.h"
#include "model/rules/Raids.h"
#include "model/rules/Tower.h"
#include "model/rules/UntoldFights.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/GuildScreens.h"
#include "ui/panels/links/RewardScreens.h"

using App::Enum::UI_PANEL;
using App::Net::DungeonClear, App::Net::KingdomClear;
using App::Net::PvPGameEnd, App::Net::RaidBossEnd, App::Net::RewardList;
using Global::UI::Panel;

namespace {

constexpr App::Net::AskOptions QUIETLY{.mayGetLost = true};  // one more answer that gets lost is no reason to load anew

void RefreshRaid() {
    if (auto* lobby = Panel().As<App::UI::IRaidPanel>(UI_PANEL::RAID_PANEL)) lobby->AskAnew();
}

void RefreshTower() {
    if (const auto lobby = Panel().GetActiveBasePanel(UI_PANEL::CK_PANEL)) lobby->Reload();
}

// Nobody knows where the player stands, so the lobby would stay empty.
void CloseTower(const std::string& result) {
    const auto lobby = Panel().GetActiveBasePanel(UI_PANEL::CK_PANEL);
    if (!lobby) return;
    App::Net::ShowRefusal(result);
    lobby->EndPanel();
}

void ShowWon(const RewardList& rewards) {
    // Many wins bring nothing, and an empty list must not open a panel.
    if (!rewards.empty()) Panel().ShowPanel(App::UI::RewardsOpening{.rewards = {rewards}});
}

// What a cleared stage has brought; nothing before the end of the way.
RewardList RewardsOf(const DungeonClear::Ack& ack) {
    using enum App::Enum::REWARD_TYPE;
    // Box and arm are independent: an answer with boxID 4 and arm 0 gives one box, and one with
    // both above zero gives two entries.
    RewardList rewards;
    if (ack.boxID > 0) rewards.push_back(Make<App::Net::RewardItem>(static_cast<int>(ARMS_BOX), 1, ack.boxID));
    if (ack.arm > 0) rewards.push_back(Make<App::Net::RewardItem>(static_cast<int>(ARMS), ack.count, ack.arm));
    return rewards;
}

}  // namespace

void TellOldFights() {
    auto& untold = App::Data::UntoldFights::Inst();
    for (const auto& duel : untold.Waiting<PvPGameEnd>())
        App::Data::ReportDuel(
            duel, [](const auto&) {}, App::Net::SILENTLY, QUIETLY);
    for (const auto& fight : untold.Waiting<RaidBossEnd>())
        App::Data::ReportFight(
            fight, [](const auto&) { RefreshRaid(); }, [](const auto&) { RefreshRaid(); }, QUIETLY);
    for (const auto& stage : untold.Waiting<DungeonClear>()) {
        const auto taken = [](const DungeonClear::Ack& ack) {
            // The answer enters the player's data before the rewards panel opens over it.
            App::Data::Take(ack);
            ShowWon(RewardsOf(ack));
        };
        untold.Tell<DungeonClear>(stage, taken, App::Net::SILENTLY, QUIETLY);
    }
    for (const auto& win : untold.Waiting<KingdomClear>()) {
        const auto taken = [](const KingdomClear::Ack& ack) {
            ShowWon(ack.rewards);
            RefreshTower();
        };
        const auto refused = [](const std::string& result) {
            // Only an expired result closes the tower with a message; after other refusals the
            // lobby can still be loaded again.
            result == App::Net::Result::EXPIRED ? CloseTower(result) : RefreshTower();
        };
        App::Data::ReportWin(win, taken, refused, QUIETLY);
    }
}
