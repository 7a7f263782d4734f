// The season of a guild: the ore that its members promise and find, the bells, and the pot.
#include "core/enums/GUILD_SEASON_STATE.h"
#include "core/enums/WEAPON_GRADE.h"
#include "model/rules/GuildUtil.h"
#include "model/rules/Weapons.h"
#include "practice/Handler.h"
#include "practice/account/Calendar.h"
#include "practice/society/Guilds.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCandy_Sum_Reward.h"
#include "tables/rows/CGoldenbell.h"

namespace Practice {
namespace {

constexpr std::pair<ASSET, int> MADE_OF[] = {{ASSET::GUILD_CANDY1, +WEAPON_GRADE::Epic},
                                             {ASSET::GUILD_CANDY2, +WEAPON_GRADE::Legendary},
                                             {ASSET::GUILD_CANDY3, +WEAPON_GRADE::Artifact}};
constexpr ASSET CHALLENGE_ORE = ASSET::GUILD_CANDY3;

// The number of the season, which has to be in that phase.
int SeasonIn(GUILD_SEASON_STATE state) {
    const auto season = CurrentSeason();
    Require(season->state == static_cast<int>(state), "__guild_not_reward_period");
    return season->idx;
}

int DrawWeapon(Player& player, int grade) {
    std::vector<int> weapons;
    for (const auto [id, row] : Table::Reader().Arms)
        if (row.RealGrade() == grade && player.account->characters.Contains(App::Data::OwnerOf(row)))
            weapons.push_back(id);
    return weapons.at(player.dice.Below(0, static_cast<int>(weapons.size())));
}

int OreOf(const GuildMember& member, int season, ASSET kind) {
    return member.candy.GetOr(season).GetOr(static_cast<int>(kind));
}

bool HasPaidDiamonds(const GuildHall& hall, const GuildMember& member) {
    return std::ranges::any_of(hall.bells, [&](const auto& entry) {
        return entry.second->uuid == member.uuid && entry.second->asset == static_cast<int>(ASSET::DIAMOND);
    });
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
    const int record = std::max(player.account->bestCandyRecord, OreOf(self, season, CHALLENGE_ORE));
    auto& challenge = Own(player.account->oreChallenge);
    Require(challenge.seasonIdx < season && Table::Reader().CandyReward[req.goalIndex].Artifact() > record);

    ack.remain = player.Remain(player.Pay(ASSET::DIAMOND, Table::ConstInt("OreChallenge_EntryFee")));
    challenge.seasonIdx = season;
    challenge.goalIndex = req.goalIndex;
    challenge.previousBestCandyRecord = player.account->bestCandyRecord;
    self.goals = {{now->idx, self.goals.GetOr(now->idx)}, {season, req.goalIndex}};
    ack.oreChallenge = player.account->oreChallenge;
}

// Each bell rings once a season, on the day of the bells, and for diamonds once for each member. Its ore counts for
// whoever rang it.
HANDLE(GuildGoldenBell) {
    const auto asset = static_cast<ASSET>(req.asset);
    Require(asset == ASSET::GUILD_GOLD || asset == ASSET::DIAMOND);
    const auto [hall, self] =
        Membership(player, asset == ASSET::DIAMOND ? GUILD_MEM_GRD::NORMAL : GUILD_MEM_GRD::ADMIN);
    const auto row = Table::Reader().Goldenbell[req.idx];
    const int season = SeasonIn(GUILD_SEASON_STATE::CALCULATING);
    if (std::exchange(hall.bellSeason, season) != season) hall.bells.Clear();
    const bool isSpent = asset == ASSET::DIAMOND && HasPaidDiamonds(hall, self);
    Require(!isSpent, "__guild_bell_nomore_request");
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
        ack.count += Total(Guilds::In(player).CandyOf(member.uid, CurrentSeason()->idx)) > 0;
}

// Whoever put something in gets what all have reached together, the gifts of the bells, the weapons made of their own
// ore, and what their challenge has won.
HANDLE(GuildMimicReward) {
    const auto [hall, self] = Membership(player);
    const int season = SeasonIn(GUILD_SEASON_STATE::REWARD);
    Require(Total(self.candy.GetOr(season)) > 0 && std::exchange(self.rewardedSeason, season) != season,
            "__guild_mimic_empty_box");

    const auto give = [&](int grade, int count) {
        for (; count > 0; --count) {
            const int weapon = DrawWeapon(player, grade);
            player.Grant(REWARD_TYPE::ARMS, 1, weapon);
            ack.gains.Add(weapon, ack.gains.GetOr(weapon) + 1);
        }
    };
    const auto giveAll = [&](auto row) {
        for (int i = 0; i < row.ArmIDLength(); ++i) give(row.ArmID(i), row.ArmReward(i));
    };
    const StringMap<int> pot = hall.Candy(season);
    TBL::Data::CCandy_Sum_Reward reached;
    for (const auto [id, row] : Table::Reader().Candy_Sum_Reward)
        if (pot.GetOr(row.CandyID()) >= row.CandySum()) reached = row;
    if (reached) giveAll(reached);
    if (hall.bellSeason == season)
        for (const int64_t bell : hall.bells.Keys()) giveAll(Table::Reader().Goldenbell[static_cast<int>(bell)]);
    for (const auto& [ore, grade] : MADE_OF) give(grade, GuildUtil::GetOreRewardCnt(ore, OreOf(self, season, ore)));

    const int own = OreOf(self, season, CHALLENGE_ORE);
    const auto& challenge = player.account->oreChallenge;
    if (challenge && challenge->seasonIdx == season &&
        own >= Table::Reader().CandyReward[challenge->goalIndex].Artifact()) {
        const int goal = challenge->goalIndex, record = challenge->previousBestCandyRecord;
        give(+WEAPON_GRADE::Legendary, GuildUtil::GetBonusRewardAmountWeapon(goal, record));
        player.Give(ASSET::FREE_DIAMOND, GuildUtil::GetBonusRewardAmountGem(goal, record));
        hall.Earn(GuildDeed::GOAL);
    }

    ack.remain = player.Holding(ASSET::DIAMOND);
    ack.bestCandyRecord = player.account->bestCandyRecord = std::max(player.account->bestCandyRecord, own);
}

}  // namespace Practice
