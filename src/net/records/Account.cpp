/*
 * Lists the JSON fields of the account and its nested records, and holds the few methods with
 * logic: the daily counter, the copying between records and the wallet.
 */
#include "net/records/Account.h"

#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"

namespace App::Net {

FIELDS_OF(Account::Reborn, count, last, lastStage, karmaPerMin, stagePerMin);
FIELDS_OF(Account::StartMapPlayDesc, startStage);
FIELDS_OF(Account::Guild::Donation, date, count);
FIELDS_OF(Account::Guild, gid, mimic, donation);
FIELDS_OF(Account::JoinItem, _d, _c);
FIELDS_OF(Account::RaidJoin, join, standBy);
FIELDS_OF(Account::Map, mapID, state, reborn, stage, nowMax, maxLv, slots, rage, startDesc, stageReward, joins);
FIELDS_OF(Account::OreChallenge, seasonIdx, goalIndex, previousBestCandyRecord);
FIELDS_OF(Account, uid, reborn, stage, nick, nowMax, maxLv, partyLv, slots, characters, helper, helpers, weaponInven,
          boxInven, startScenarioDesc, battlepets, achieves, rage, hotDeal, iapHistory, totalHp, option, dungeons,
          dungeonTicket, danceReward, stageReward, decks, _assets, pvp, pvpTicket, shops, shopBoxMap, costumeMap, guild,
          waitGuild, platform, transcendence, fbPost, sleep, raids, tutorial, pets, mapTicket, maps,
          capsuleKingdomStage, currentSeal, countryCode, accountState, luckyCoin, kingdomSeasons, soloMissions,
          missionResetTicket, bestCandyRecord, oreChallenge, startDash, mine, mineTicket, mineRevivalTicket, caveTicket,
          caveRecord, mineRankingReward, caveRankingReward, adFreeBoxes, adLimitCount, dailyQuest, goldFeverBonusDate,
          mineBonusDate);

// The stored count is not cleared when the day changes, only read as 0: with _c at 3 it gives 3 on
// the day in _d and 0 the day after.
int Account::JoinItem::Count() const {
    return _d == Global::Utils().ToLocalTime().ToString("yyMMdd") ? _c : 0;
}

// Copies into the existing object, so a Ref already held to it shows the new numbers.
void Account::Reborn::Set(const Reborn& other) {
    count = other.count;
    last = other.last;
    lastStage = other.lastStage;
    karmaPerMin = other.karmaPerMin;
    stagePerMin = other.stagePerMin;
}

void Account::JoinItem::Set(const JoinItem& other) {
    _d = other._d;
    _c = other._c;
}

Account::AssetMap& Account::assets() {
    if (!assetMap) {
        // Filled aside and moved in at the end, so that an exception while parsing leaves assetMap
        // unset and the next call starts afresh.
        AssetMap parsed;
        for (const auto& [id, amount] : _assets) parsed.Add(ParseInt64(id), BigInteger(amount));
        assetMap = std::move(parsed);
    }
    return *assetMap;
}

}  // namespace App::Net
