// The capsule tower: its capsules, and the fights for them.
#include "net/operations/Kingdoms.h"
#include "model/rules/CapsulePool.h"
#include "model/rules/Tower.h"
#include "practice/Handler.h"
#include "practice/account/AdRolls.h"
#include "practice/account/Fight.h"
#include "practice/account/Tower.h"
#include "practice/society/Guilds.h"
#include "tables/rows/CCapsuleKingdom.h"
#include "tables/rows/CCapsuleKingdomReward.h"

namespace Practice {
namespace {

using App::Data::CapsulePrize;

// Two draws make a capsule: a weighted one picks the entry of the row, then an even one picks
// among the prizes of that entry.
Ref<KingdomReward> Fill(const TBL::Data::CCapsuleKingdomReward& row, Dice& dice) {
    int entry = 0;
    // Each rate is taken off the roll until it falls below zero. With rates 3000, 5000 and 2000, a
    // roll of 6500 leaves 3500, then -1500, so entry 1 is chosen. The loop stops at the last entry
    // without reading its rate, so that entry takes whatever is left.
    for (int roll = dice.Below(0, 10'000); entry + 1 < row.RewardRateLength(); ++entry)
        if ((roll -= row.RewardRate(entry)) < 0) break;
    const std::vector<CapsulePrize> prizes = App::Data::PrizesOf(row, entry);
    const CapsulePrize& prize = prizes.at(dice.Below(0, static_cast<int>(prizes.size())));

    auto capsule = Make<KingdomReward>();
    capsule->weaponIdx = prize.weapon;
    capsule->main = prize.category == CapsulePrize::MAIN;
    return capsule;
}

// Counts the capsules that hold the same weapon as the first one, so a triple that leaves out the
// first capsule is not told. It needs at least one capsule, since at(0) throws on an empty list.
void TellOfThreeEqual(Player& player, const Kingdom& place) {
    const int weapon = place.rewards.at(0)->weaponIdx;
    GuildHall* hall = Guilds::In(player).Of(player.Id());
    if (!hall || std::ranges::count(place.rewards, weapon, [](const auto& each) { return each->weaponIdx; }) < 3)
        return;
    hall->Write(player, *hall->Find(player.Id()), GUILD_MSG_TYPE::KINGDOM_JACKPOT,
                {std::to_string(place.idx), std::to_string(weapon)});
}

}  // namespace

HANDLE(KingdomGet) {
    const Tower& tower = Tower::Of(player);
    ack.kingdom = tower.place;
    ack.seasonEndDatetime = tower.place->endTime;
    // The season record is capped at the top floor, while the account's stage keeps the real
    // number.
    const int floor = std::min(tower.place->idx, Table::ConstInt("Kingdom_FloorMax"));
    player.account->capsuleKingdomStage = tower.place->idx;
    player.account->kingdomSeasons.Set(tower.season, floor);
}

HANDLE(KingdomReset) {
    Tower& tower = Tower::Of(player);
    Require(tower.IsOpen(), App::Data::TOWER_CLOSED);
    if (req.useAds)
        ack.limitCount = AdRolls::Use(*player.account, App::Data::CAPSULE_AD_ROLLS);
    else
        player.PayTickets(CONTENT_PRICE_TYPE::DUNGEON);
    ack.dungeonTicket = player.account->dungeonTicket;

    // The old capsules are dropped only after the ad roll or the ticket has been used.
    tower.place->rewards.clear();
    for (const auto& row : App::Data::CapsuleRows(tower.place->idx))
        tower.place->rewards.push_back(Fill(row, player.dice));
    ack.next = tower.place->rewards;
    TellOfThreeEqual(player, *tower.place);
}

HANDLE(KingdomBegin) {
    Tower& tower = Tower::Of(player);
    Require(tower.IsOpen(), App::Data::TOWER_CLOSED);
    // Without capsules there is nothing to fight for, so KingdomReset has to come first on each
    // floor.
    Require(req.idx == tower.place->idx && !tower.place->rewards.empty());
    player.CheckParty(req.joins, App::Data::LargestTowerParty());
    for (const int banned : Table::Reader().CapsuleKingdom[req.idx].BanChar())
        Require(std::ranges::count(req.joins, banned) == 0);

    tower.place->joins = req.joins;
    // Continues are counted per fight.
    tower.continues = 0;
    ack.gameKey = Fight::Begin(player, GAME_MODE::CAPSULEKINGDOM, req.idx);
}

HANDLE(KingdomRetry) {
    Tower& tower = Tower::Of(player);
    Require(Fight::Of(player, GAME_MODE::CAPSULEKINGDOM, req.gameKey).subject == req.idx);
    // With a limit of 2, the counts 0 and 1 pass and the third try is refused.
    Require(tower.continues++ < Table::ConstInt("Kingdom_Continue_Count"));
    player.PayTickets(CONTENT_PRICE_TYPE::DUNGEON, Table::ConstInt("Kingdom_Continue_Cost"));
    ack.dungeonTicket = player.account->dungeonTicket;
}

HANDLE(KingdomClear) {
    Tower& tower = Tower::Of(player);
    Kingdom& place = *tower.place;
    Require(Fight::End(player, GAME_MODE::CAPSULEKINGDOM, req.gameKey).subject == place.idx && !place.rewards.empty());
    for (const auto& capsule : place.rewards)
        ack.rewards.push_back(player.Grant(REWARD_TYPE::ARMS, 1, capsule->weaponIdx));
    // Emptied so that the same capsules cannot be granted twice; the next floor then needs its own
    // draw.
    place.rewards.clear();
    player.account->capsuleKingdomStage = ++place.idx;
    player.account->kingdomSeasons.Set(tower.season, std::min(place.idx, Table::ConstInt("Kingdom_FloorMax")));
    player.Did(Deed::CK_CLEAR_COUNT);
    ack.kingdom = tower.place;
}

}  // namespace Practice
