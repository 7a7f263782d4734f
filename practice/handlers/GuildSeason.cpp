// The season of a guild: the ore that its members promise and find, the bells, and the pot.
#include "core/enums/GUILD_SEASON_STATE.h"
#include "core/enums/WEAPON_GRADE.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/society/Pot.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCandyReward.h"
#include "tables/rows/CGoldenbell.h"

namespace Practice {
namespace {

// The number of the season, which has to be in that phase.
int SeasonIn(GUILD_SEASON_STATE state, const char* refusal) {
    const auto season = CurrentSeason();
    Require(season->state == static_cast<int>(state), refusal);
    return season->idx;
}

}  // namespace

// Once the pot is taken the goal is for the next season. It lies above all that the player has ever brought.
HANDLE(OreChallengeSet) {
    using enum GUILD_SEASON_STATE;
    const auto [hall, self] = Membership(player);
    const auto now = CurrentSeason();
    const auto phase = static_cast<GUILD_SEASON_STATE>(now->state);
    const bool isDone = self.rewardedSeason == now->idx || Total(self.candy.GetOr(now->idx)) == 0;
    Require(phase == COLLECT || (phase == REWARD && isDone), "__guild_not_reward_period");
    const int season = phase == REWARD ? now->idx + 1 : now->idx;
    Pot::SendForgotten(player, season);  // a former guild's pot, and what the challenge before this one has won
    const int record =
        std::max(player.account->bestCandyRecord, self.candy.GetOr(season).GetOr(static_cast<int>(Pot::CHALLENGE_ORE)));
    auto& challenge = player.account->oreChallenge;
    Require(!challenge || challenge->seasonIdx != season);
    Require(Table::Reader().CandyReward[req.goalIndex].Artifact() > record, "__guild_goal_too_low");

    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, Table::ConstInt("OreChallenge_EntryFee")));
    challenge = Make<Account::OreChallenge>();
    challenge->seasonIdx = season;
    challenge->goalIndex = req.goalIndex;
    challenge->previousBestCandyRecord = player.account->bestCandyRecord;
    self.goals = {{now->idx, self.goals.GetOr(now->idx)}, {season, req.goalIndex}};
    ack.oreChallenge = challenge;
}

// Each bell rings once a season, on the day of the bells, and for diamonds once for each player. Its ore counts for
// whoever rang it.
HANDLE(GuildGoldenBell) {
    const auto asset = static_cast<ASSET>(req.asset);
    Require(asset == ASSET::GUILD_GOLD || asset == ASSET::DIAMOND);
    const auto [hall, self] =
        Membership(player, asset == ASSET::DIAMOND ? GUILD_MEM_GRD::NORMAL : GUILD_MEM_GRD::ADMIN);
    const auto row = Table::Reader().Goldenbell[req.idx];
    const int season = SeasonIn(GUILD_SEASON_STATE::CALCULATING, "__guild_bell_not_now");
    if (hall.bellSeason != season) {
        hall.formerBells.Set(hall.bellSeason, hall.BellsOf(hall.bellSeason));
        hall.bells.Clear();
        hall.bellSeason = season;
    }
    const auto isPaid = [&](const auto& entry) {
        return entry.second->uuid == self.uuid && entry.second->asset == static_cast<int>(ASSET::DIAMOND);
    };
    Require(asset != ASSET::DIAMOND || std::ranges::none_of(hall.bells, isPaid), "__guild_bell_nomore_request");
    Require(!hall.bells.Contains(req.idx), "__guild_bell_rung");

    ack.remain = asset == ASSET::DIAMOND ? player.Pay(asset, row.Price()) : hall.Spend(row.GuildGoldPrice());
    ack.bell = hall.bells.Set(req.idx, Make<Guild::Bell>());
    ack.bell->uuid = self.uuid;
    ack.bell->asset = req.asset;
    for (int i = 0; i < row.CandyIDLength(); ++i)
        ack.candyList.push_back(self.AddCandy(season, row.CandyID(i), row.CandyCount(i)));
    hall.Write(player, self, GUILD_MSG_TYPE::GOLDEN_BELL, {std::to_string(req.idx), std::to_string(req.asset)});
}

HANDLE(GuildMimicCandy) {
    const auto [hall, self] = Membership(player);
    ack.season = CurrentSeason();
    ack.candy = hall.Candy(ack.season->idx);
    ack.join = self.candy.GetOr(ack.season->idx);
}

HANDLE(GuildMimicJoins) {
    for (const GuildMember& member : Membership(player).hall.members)
        ack.count += member.IsIn() && Total(Guilds::In(player).CandyOf(member.uid, CurrentSeason()->idx)) > 0;
}

// Members who do not come for their part of the pot get it by mail in the next season.
HANDLE(GuildMimicReward) {
    const auto [hall, self] = Membership(player);
    const int season = SeasonIn(GUILD_SEASON_STATE::REWARD, "__guild_not_reward_period");
    Require(Total(self.candy.GetOr(season)) > 0 && self.rewardedSeason != season, "__guild_mimic_empty_box");

    const RewardList things = player.Grant(Pot::Take(player, hall, season));
    ack.remain = player.Holding(ASSET::DIAMOND);
    for (const auto& thing : things) {
        if (thing->type == static_cast<int>(REWARD_TYPE::FREE_DIAMOND)) ack.remain->cost = std::to_string(thing->count);
        if (thing->type != static_cast<int>(REWARD_TYPE::ARMS)) continue;
        ack.gains.Add(thing->value, thing->count);
        if (Table::Reader().Arms[thing->value].Grade() >= +WEAPON_GRADE::Artifact)
            hall.Write(player, self, GUILD_MSG_TYPE::MIMIC_REWARD,
                       {std::to_string(thing->value), std::to_string(thing->count)});
    }
    Pot::RaiseRecord(player);
    ack.bestCandyRecord = player.account->bestCandyRecord;
}

}  // namespace Practice
