/*
 * Settles the pots of guild seasons and turns the ore in them into weapons and diamonds. Take does
 * the paying, and SendForgotten calls it for earlier seasons that are still unpaid and mails the
 * result. What ties the functions together is a member's rewardedSeason: a season up to and
 * including it counts as settled, a later one as still owed. RaiseRecord reads the same mark and
 * takes only settled seasons into the record.
 */
#include "practice/society/Pot.h"

#include <map>

#include "core/enums/WEAPON_GRADE.h"
#include "model/rules/GuildUtil.h"
#include "model/rules/Weapons.h"
#include "practice/account/Calendar.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CCandy_Sum_Reward.h"
#include "tables/rows/CGoldenbell.h"

namespace Practice::Pot {
namespace {

constexpr std::pair<ASSET, int> MADE_OF[] = {{ASSET::GUILD_CANDY1, +WEAPON_GRADE::Epic},
                                             {ASSET::GUILD_CANDY2, +WEAPON_GRADE::Legendary},
                                             {ASSET::GUILD_CANDY3, +WEAPON_GRADE::Artifact}};

// The last row in table order whose sum is reached wins, so the steps of a kind have to stand in
// rising order. When none is reached the row stays default, and Take tests for that before it
// gives anything.
TBL::Data::CCandy_Sum_Reward StepOf(const GuildHall& hall, int season) {
    const StringMap<int> pot = hall.Candy(season);
    TBL::Data::CCandy_Sum_Reward reached;
    for (const auto [id, row] : Table::Reader().Candy_Sum_Reward)
        if (pot.GetOr(row.CandyID()) >= row.CandySum()) reached = row;
    return reached;
}

// Only weapons whose owner the player has are drawn from. The checked at() keeps an index outside
// the list from yielding a weapon.
int DrawWeapon(Player& player, int grade) {
    std::vector<int> weapons;
    for (const auto [id, row] : Table::Reader().Arms)
        if (row.RealGrade() == grade && player.account->characters.Contains(App::Data::OwnerOf(row)))
            weapons.push_back(id);
    return weapons.at(player.dice.Below(0, static_cast<int>(weapons.size())));
}

}  // namespace

// What all have reached together, the gifts of the bells, the weapons made of their own ore, and what their challenge
// has won. Of several guilds counts this one, and the ore of all.
RewardList Take(Player& player, GuildHall& hall, int season) {
    // The mark goes on the member in all the guilds that know the player, since the ore below is
    // summed over them. With the mark in this hall alone, the same ore could be claimed again
    // through another.
    for (GuildHall* known : Guilds::In(player).Known(player.Id())) known->Find(player.Id())->rewardedSeason = season;
    // Counted by weapon, so that one drawn three times becomes a single item with count 3.
    StringMap<int> weapons;
    const auto give = [&](int grade, int count) {
        for (; count > 0; --count) {
            const int weapon = DrawWeapon(player, grade);
            weapons.Add(weapon, weapons.GetOr(weapon) + 1);
        }
    };
    // Serves both the steps and the bells, whose rows have the same accessors. What ArmID gives is
    // used as a grade to draw from, not as a weapon.
    const auto giveAll = [&](auto row) {
        for (int i = 0; i < row.ArmIDLength(); ++i) give(row.ArmID(i), row.ArmReward(i));
    };
    if (const auto step = StepOf(hall, season)) giveAll(step);
    for (const int bell : hall.BellsOf(season)) giveAll(Table::Reader().Goldenbell[bell]);
    const StringMap<int> own = Guilds::In(player).CandyOf(player.Id(), season);
    for (const auto& [ore, grade] : MADE_OF)
        give(grade, GuildUtil::GetOreRewardCnt(ore, own.GetOr(static_cast<int>(ore))));

    Account& account = *player.account;
    const int record = own.GetOr(static_cast<int>(CHALLENGE_ORE));
    const auto& challenge = account.oreChallenge;
    int diamonds = 0;
    // The challenge has to belong to this very season, as one left from another season must not be
    // paid here. The goal is met from the row's Artifact amount upwards.
    if (challenge && challenge->seasonIdx == season &&
        record >= Table::Reader().CandyReward[challenge->goalIndex].Artifact()) {
        const int goal = challenge->goalIndex, before = challenge->previousBestCandyRecord;
        give(+WEAPON_GRADE::Legendary, GuildUtil::GetBonusRewardAmountWeapon(goal, before));
        diamonds = GuildUtil::GetBonusRewardAmountGem(goal, before);
        hall.Earn(GuildDeed::GOAL);
    }

    RewardList things;
    for (const auto& [weapon, count] : weapons)
        things.push_back(Make<RewardItem>(static_cast<int>(REWARD_TYPE::ARMS), count, static_cast<int>(weapon)));
    if (diamonds > 0) things.push_back(Make<RewardItem>(static_cast<int>(REWARD_TYPE::FREE_DIAMOND), diamonds, 0));
    return things;
}

void RaiseRecord(Player& player) {
    int& record = player.account->bestCandyRecord;
    Guilds& guilds = Guilds::In(player);
    for (GuildHall* hall : guilds.Known(player.Id())) {
        const GuildMember& self = *hall->Find(player.Id());
        // Unsettled seasons are passed over, so the record does not give away a result before its
        // pot is opened. It can only rise.
        for (const auto& [season, ore] : self.candy)
            if (season <= self.rewardedSeason)
                record = std::max(record, guilds.CandyOf(player.Id(), season).GetOr(static_cast<int>(CHALLENGE_ORE)));
    }
}

void SendForgotten(Player& player, int before) {
    std::map<int, GuildHall*> forgotten;  // by season
    for (GuildHall* hall : player.world.Page<Guilds>().Known(player.Id())) {
        const GuildMember& self = *hall->Find(player.Id());
        for (const auto& [season, ore] : self.candy)
            if (season < before && season > self.rewardedSeason && Total(ore) > 0)
                forgotten[static_cast<int>(season)] = hall;
    }
    // Oldest first, as the map sorts by season and Take overwrites rewardedSeason. After seasons 3
    // and 4 the mark stands at 4; the other way round it would end at 3 and season 4 would be owed
    // again.
    for (const auto& [season, hall] : forgotten) {
        const auto mail = Make<InBox>();
        mail->name = hall->name;
        mail->title = "UI_GUILD_POT_MAIL";
        mail->body = "UI_GUILD_POT_MAIL_DESC";
        mail->items = Take(player, *hall, season);
        // A season that yields nothing sends no mail but is settled all the same.
        if (!mail->items.empty()) hall->Find(player.Id())->Send(mail);
    }
}

}  // namespace Practice::Pot
