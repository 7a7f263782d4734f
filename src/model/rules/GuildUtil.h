#pragma once

#include <cstdint>
#include <string>

#include "core/enums/ASSET.h"
#include "core/enums/GUILD_SEASON_STATE.h"
#include "tables/rows/CCandyReward.h"

// The rules of the guild's season, and of the goal that a member may set themselves for it. Where something is missing
// the answers are NONE, false and 0.
namespace GuildUtil {

using App::Enum::GUILD_SEASON_STATE;

GUILD_SEASON_STATE GetSeasonState();
bool IsSeasonState(GUILD_SEASON_STATE state);

// The player puts ore into the pot of their own guild.
bool IsInPot();
// The season's pot still holds something for the player.
bool HasPotToOpen();
// When the phase ends, in server seconds; 0 without a season.
int64_t PhaseEnd();

// The player's challenge counts for the season on show: after the pot, for the one to come.
bool IsInSeasonChallenge();
bool IsSuccessChallenge();
bool IsFailChallenge();  // only asked while IsInSeasonChallenge

// The ore that the player, or a member, has promised, and what the player has of that kind.
int GetAmountSeasonGoal();
int GetAmountSeasonGoal(const std::string& uuid);
int GetUserCandyForChallenge();

// The weapons that a member's own ore of a kind has earned, and the amount that brings the next one; 0 after the last.
int GetOreRewardCnt(App::Enum::ASSET ore, int count);
int GetNextOreRewardCnt(App::Enum::ASSET ore, int count);

// The player has rung a golden bell for diamonds this season.
bool HasRungForDiamonds();
// The bells ring now, and the player may ring one: officers for the guild's gold, and everybody once for diamonds.
bool MayRing();
// A bell is left that can be paid for.
bool HasBellToRing();

// How many goals a record has reached. One beyond the last goal counts as none.
int GetRewardAmountWeapon(int target);
// What a goal adds, in weapons and diamonds, for somebody with that record.
int GetBonusRewardAmountWeapon(TBL::Data::CCandyReward data, int best_record);
int GetBonusRewardAmountGem(TBL::Data::CCandyReward data, int best_record);
int GetBonusRewardAmountWeapon(int goalIdx, int best_record);
int GetBonusRewardAmountGem(int goalIdx, int best_record);

}  // namespace GuildUtil
