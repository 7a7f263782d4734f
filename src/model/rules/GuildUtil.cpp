/*
 * Answers questions about the guild season, the user's ore challenge, the rewards for collected
 * ore and the guild bell. Nothing is stored here: the functions read the shared user and guild
 * models and the tables anew. Most season questions start from GetSeasonState, whose NONE stands
 * for a missing season and so guards access to it. Goals and rewards come from the steps in
 * CandyReward, which the loops expect in ascending order.
 */
#include "model/rules/GuildUtil.h"

#include "engine/base/Numbers.h"
#include "model/social/Guild.h"
#include "model/social/GuildTreasury.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CGoldenbell.h"
#include "tables/rows/CGuildCandy.h"
#include "tables/rows/COreChallenge.h"

namespace GuildUtil {
namespace {

using App::Enum::ASSET;
using App::Net::Guild;
using Global::Data::User;
using TBL::Data::CCandyReward;
using enum GUILD_SEASON_STATE;

// May be null; callers rule out NONE before they read from it.
const Ref<Guild::Season>& Season() {
    return Global::Data::Guild().Season;
}

int GoalAmount(int goalIdx) {
    const auto goal = Table::Reader().CandyReward.Find(goalIdx);
    return goal ? goal.Artifact() : 0;
}

int OreFor(const CCandyReward& step, ASSET ore) {
    switch (ore) {
        case ASSET::GUILD_CANDY1: return step.Epic();
        case ASSET::GUILD_CANDY2: return step.Legendry();
        case ASSET::GUILD_CANDY3: return step.Artifact();
        default: return 0;
    }
}

// The bonus for a goal, which depends on how many steps it lies above the record.
TBL::Data::COreChallenge BonusOf(const CCandyReward& goal, int best_record) {
    // With a goal of index 7 and a record worth 4, row 3 applies. A distance without a row means
    // no bonus.
    return Table::Reader().OreChallenge.Find(goal.Index() - GetRewardAmountWeapon(best_record));
}

}  // namespace

GUILD_SEASON_STATE GetSeasonState() {
    return Season() ? static_cast<GUILD_SEASON_STATE>(Season()->state) : NONE;
}

bool IsSeasonState(GUILD_SEASON_STATE state) {
    return GetSeasonState() == state;
}

bool IsInPot() {
    return User().Mimic() == User().Guild();
}

bool HasPotToOpen() {
    return IsInPot() && Global::Data::Guild().EnableMimicReward();
}

int64_t PhaseEnd() {
    if (IsSeasonState(NONE)) return 0;
    // The reward phase is the last, so it runs to the season's end; the others run until the next
    // change.
    return IsSeasonState(REWARD) ? Season()->end : Season()->next;
}

bool IsInSeasonChallenge() {
    const auto& challenge = User().OreChallenge();
    if (!IsInPot() || !challenge) return false;
    switch (GetSeasonState()) {
        case COLLECT:
        case CALCULATING: return challenge->seasonIdx == Season()->idx;
        // While the pot is unopened, the challenge of this season still matters; after that, only
        // one entered for the next. In season 8 that means 8 first, then 9.
        case REWARD: return challenge->seasonIdx == Season()->idx + (HasPotToOpen() ? 0 : 1);
        default: return false;
    }
}

int GetAmountSeasonGoal() {
    const auto& challenge = User().OreChallenge();
    return challenge ? GoalAmount(challenge->goalIndex) : 0;
}

int GetAmountSeasonGoal(const std::string& uuid) {
    const auto member = Global::Data::Guild().FindMember(uuid);
    return member ? GoalAmount(member->oreChallengeGoalIdx) : 0;
}

int GetUserCandyForChallenge() {
    constexpr size_t CHALLENGE_ORE = 2;  // its place among the kinds
    const auto ores = Table::Reader().GuildCandy.Values();
    const auto self = Global::Data::Guild().Self();
    // The size test protects the index into the ores. Without a pot in this guild or a member
    // record for the user, the amount is 0.
    return IsInPot() && self && ores.size() > CHALLENGE_ORE ? self->candy.GetOr(ores[CHALLENGE_ORE].CandyID()) : 0;
}

bool IsSuccessChallenge() {
    // The first test matters: without a challenge the goal is 0, which any amount would meet.
    return IsInSeasonChallenge() && GetUserCandyForChallenge() >= GetAmountSeasonGoal();
}

bool IsFailChallenge() {
    const auto& challenge = User().OreChallenge();
    // While ore is still being collected, a goal can be missed for now but not failed.
    if (!challenge || IsSeasonState(COLLECT)) return false;
    // A challenge already entered for the next season cannot have failed yet.
    if (IsSeasonState(REWARD) && challenge->seasonIdx == Season()->idx + 1) return false;
    return GetUserCandyForChallenge() < GetAmountSeasonGoal();
}

int GetOreRewardCnt(ASSET ore, int count) {
    int weapons = 0;
    for (const auto& [index, step] : Table::Reader().CandyReward) {
        const int needed = OreFor(step, ore);
        // Stops at the first step that this ore does not reach or has no amount for. With steps at
        // 10, 30 and 60, a count of 45 yields the index of the second.
        if (needed == 0 || needed > count) break;
        weapons = step.Index();
    }
    return weapons;
}

int GetNextOreRewardCnt(ASSET ore, int count) {
    for (const auto& [index, step] : Table::Reader().CandyReward)
        if (OreFor(step, ore) > count) return OreFor(step, ore);
    return 0;
}

bool HasRungForDiamonds() {
    const auto& guild = Global::Data::Guild().Data();
    return guild && std::ranges::any_of(guild->bell, [](const auto& entry) {
               return entry.second->uuid == User().GuildUUID && entry.second->asset == static_cast<int>(ASSET::DIAMOND);
           });
}

bool MayRing() {
    // Officers may ring again because they can also pay with guild gold; other members ring once,
    // for diamonds.
    return IsSeasonState(CALCULATING) && (App::Data::IsOfficer() || !HasRungForDiamonds());
}

bool HasBellToRing() {
    const auto& guild = Global::Data::Guild().Data();
    if (!guild || !MayRing()) return false;
    const auto canPay = [](ASSET money, int price) { return App::Data::AmountHeld(money) >= price; };
    return std::ranges::any_of(Table::Reader().Goldenbell.Values(), [&](auto bell) {
        // A bell already rung in the guild is out. For the rest, either way of paying suffices,
        // each with its own right and its own price.
        return !guild->bell.Contains(bell.ItemID()) &&
               ((!HasRungForDiamonds() && canPay(ASSET::DIAMOND, bell.Price())) ||
                (App::Data::IsOfficer() && canPay(ASSET::GUILD_GOLD, bell.GuildGoldPrice())));
    });
}

int GetRewardAmountWeapon(int target) {
    for (const auto& [index, goal] : Table::Reader().CandyReward)
        if (goal.Artifact() > target) return goal.Index() - 1;
    return 0;
}

int GetBonusRewardAmountWeapon(CCandyReward data, int best_record) {
    const auto bonus = BonusOf(data, best_record);
    // The bonus is a share of the goal's own index: index 8 at a ratio of 0.25 gives 2 weapons.
    return bonus ? RoundToInt(static_cast<float>(data.Index()) * bonus.ArmsBonusRatio()) : 0;
}

int GetBonusRewardAmountGem(CCandyReward data, int best_record) {
    const auto bonus = BonusOf(data, best_record);
    // The entry fee is part of the sum: a fee of 100 at a ratio of 0.2 gives 120. Without a bonus
    // row the result is 0, not the fee.
    return bonus ? RoundToInt(Table::Const("OreChallenge_EntryFee") * (1 + bonus.DiaBonusRatio())) : 0;
}

int GetBonusRewardAmountWeapon(int goalIdx, int best_record) {
    const auto goal = Table::Reader().CandyReward.Find(goalIdx);
    // An index without a row, such as that of a goal not chosen, gives 0.
    return goal ? GetBonusRewardAmountWeapon(goal, best_record) : 0;
}

int GetBonusRewardAmountGem(int goalIdx, int best_record) {
    const auto goal = Table::Reader().CandyReward.Find(goalIdx);
    return goal ? GetBonusRewardAmountGem(goal, best_record) : 0;
}

}  // namespace GuildUtil
