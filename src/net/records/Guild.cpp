/*
 * Registers the guild records' fields and prepares the member list for display. Sorting drops null
 * members, orders and ranks the rest, then copies each one's share out of the guild's maps.
 */
#include "net/records/Guild.h"

#include "core/time/CUtils.h"

namespace App::Net {

FIELDS_OF(Guild::Join, rank, uuid, nick, lastAccess, grade, partyLv, sealId, maxLv, stageRank, candy, accum, raidNum,
          raidDate, kingdomSeasons, accumSoloMissionContribution, oreChallengeGoalIdx);
FIELDS_OF(Guild::Emblem, flagcolor, mark, pattern);
FIELDS_OF(Guild::Bell, uuid, asset);
FIELDS_OF(Guild::Season, idx, begin, end, mimic, next, state);
FIELDS_OF(Guild::OreChallenge, uuid, goalIndex);
FIELDS_OF(Guild, gid, name, joinType, minLv, level, notice, countryCode, joins, candy, bell, emblem, lastMid, points,
          candyMap, accumMap, kingdomSeasonMap, oreChallenge, mimicJoinsSeason, mimicJoins);

namespace {

// Needs `candyMap` to be set, which SortByLv checks. A member absent from a map keeps the old
// value, but one without an ore challenge is reset to 0.
void TakeShare(Guild::Join& member, const Guild& guild) {
    if (const auto* candy = guild.candyMap->Find(member.uuid)) member.candy = *candy;
    if (const auto* accum = guild.accumMap.Find(member.uuid)) member.accum = *accum;
    if (const auto* seasons = guild.kingdomSeasonMap.Find(member.uuid)) member.kingdomSeasons = *seasons;

    const auto isOwn = [&](const auto& entry) { return entry.second && entry.second->uuid == member.uuid; };
    const auto challenge = std::ranges::find_if(guild.oreChallenge, isOwn);
    member.oreChallengeGoalIdx = challenge == guild.oreChallenge.end() ? 0 : challenge->second->goalIndex;
}

}  // namespace

int Guild::Join::RaidNum() const {
    // The stored count is not cleared at a day change, so a count from another day reads as 0.
    return Global::Utils().IsToday(raidDate) ? raidNum : 0;
}

void Guild::Joins::SortByLv(const Guild& guild) {
    // Must come first, since the comparison dereferences every entry.
    std::erase(*this, nullptr);
    std::stable_sort(begin(), end(), [](const auto& a, const auto& b) { return a->maxLv > b->maxLv; });
    for (size_t place = 0; place < size(); ++place) {
        Join& member = *at(place);
        const bool tied = place > 0 && at(place - 1)->maxLv == member.maxLv;
        // Ties share a rank and use up places: stages 50, 40, 40, 30 rank 1, 2, 2, 4.
        member.rank = tied ? at(place - 1)->rank : static_cast<int>(place) + 1;
        if (guild.candyMap) TakeShare(member, guild);
    }
}

}  // namespace App::Net
