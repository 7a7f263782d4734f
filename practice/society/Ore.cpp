/*
 * Works out which ore lies on a stage, shows it ahead on a member's track and credits it to the
 * membership. RewardsAlong and Gather use the same two helpers, VeinAt for the find and OpenPot
 * for the season, so preview and grant follow one rule. Without a guild or an open season the
 * track stays as it was and nothing is credited.
 */
#include "practice/society/Ore.h"

#include "core/enums/GUILD_SEASON_STATE.h"
#include "model/rules/SleepRules.h"
#include "practice/account/Calendar.h"
#include "practice/society/Guilds.h"

namespace Practice::Ore {
namespace {

struct Vein {
    int kind = 0;
    int count = 0;
};

// A stage holds one kind: the rarest of those that a sleeping party would find there.
Vein VeinAt(int stage) {
    Vein vein;
    for (const auto [id, row] : Table::Reader().SleepRewardOre) {
        if (!App::Game::HoldsOre(row, stage)) continue;
        // A higher kind starts the count afresh and the same kind adds to it, so row order does
        // not matter: 2 of kind 3, 1 of kind 5 and 4 of kind 5 give 5 of kind 5.
        if (row.RewardID(0) > vein.kind) vein = {row.RewardID(0), 0};
        if (row.RewardID(0) == vein.kind) vein.count += row.RewardCount(0);
    }
    return vein;
}

// The season whose pot is open to the player, or 0.
int OpenPot(const Player& player) {
    const auto season = CurrentSeason();
    const bool isOpen = season->state == static_cast<int>(GUILD_SEASON_STATE::COLLECT);
    return isOpen && player.account->guild->gid != 0 ? season->idx : 0;
}

}  // namespace

Road::StageRewardMap RewardsAlong(const Road::Track& track) {
    Road::StageRewardMap rewards = track.stageReward;
    if (OpenPot(track.player) == 0) return rewards;
    for (int stage = track.nowMax + 1; stage <= track.nowMax + Road::MOST_STAGES_UNTOLD; ++stage) {
        const auto reward = Make<StageReward>();
        reward->_m = VeinAt(stage).kind;
        if (const auto own = rewards.GetOr(stage)) reward->_b = own->_b;
        if (reward->_m != 0) rewards.Add(stage, reward);
    }
    return rewards;
}

Ref<Asset> Gather(Player& player, int stage) {
    const Vein vein = VeinAt(stage);
    const int season = OpenPot(player);
    return vein.kind != 0 && season != 0 ? Membership(player).self.AddCandy(season, vein.kind, vein.count) : nullptr;
}

}  // namespace Practice::Ore
