// Where the player stands, and what others see of somebody.
#include "net/operations/Rankings.h"

#include "model/rules/GameStats.h"
#include "model/rules/ReturnKarma.h"
#include "practice/Handler.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"
#include "practice/server/OwnServices.h"
#include "practice/society/Guilds.h"
#include "practice/society/Standings.h"
#include "tables/Tables.h"
#include "tables/rows/CAccountLv.h"

namespace Practice {
namespace {

constexpr int ONLY_GROUP = 1;  // of each league

// One entry for each pair of map and zone, as StageRank fills it.
struct StageRanks : AckBase {
    std::vector<Ref<RankDataGet::StageRankInfo>> stageRankInfoList;
    FIELDS(stageRankInfoList);
};

Ref<AckBase> DuelRank(Player& player) {
    const auto ack = Make<RankDataGet::PvPAck>();
    ack->league = player.account->pvp->league;
    ack->group = ONLY_GROUP;
    ack->ranking = Standings::PlaceInLeague(player);
    return ack;
}

// The callers differ only in how they find a place, so they pass that in as a function of the
// zone. It is asked twice, for the player's own zone and for the whole world, and the latter also
// fills the plain ranking.
Ref<AckBase> OreRank(Player& player, const std::function<int(int zone)>& place, const StringMap<int>& ore) {
    const auto ack = Make<RankDataGet::CandyAck>();
    ack->candy = ore;
    ack->zone = Make<RankDataGet::Ranking>();
    ack->global = Make<RankDataGet::Ranking>();
    ack->zone->ranking = place(Standings::ZoneOf(player.account->countryCode));
    ack->ranking = ack->global->ranking = place(Standings::GLOBAL_ZONE);
    return ack;
}

Ref<AckBase> OreRankOfPlayer(Player& player) {
    Guilds& guilds = Guilds::In(player);
    const int season = CurrentSeason()->idx;
    // Scores each standing by its ore of this season, so the list of today supplies the players
    // but not the order.
    const auto score = [&](const Standing& one) { return OreScore(guilds.CandyOf(one.uid, season)); };
    const auto place = [&](int zone) {
        return Standings::PlaceOf(player, player.world.Read<Standings>().today, zone, score);
    };
    return OreRank(player, place, guilds.CandyOf(player.Id(), season));
}

Ref<AckBase> OreRankOfGuild(Player& player) {
    const GuildHall& hall = Membership(player).hall;
    const int season = CurrentSeason()->idx;
    const auto place = [&](int zone) {
        const auto ranked = Guilds::In(player).RankedByCandy(zone, season);
        // Compares addresses, so hall has to be the guild itself and not a copy. The third in the
        // list gets place 3; a guild that is not listed gets 0.
        const auto own = std::ranges::find(ranked, &hall);
        return own == ranked.end() ? 0 : static_cast<int>(own - ranked.begin()) + 1;
    };
    return OreRank(player, place, hall.Candy(season));
}

// The player's ranks, as the lists of yesterday show them.
Ref<AckBase> StageRank(Player& player) {
    const auto ack = Make<StageRanks>();
    const Standings::List& yesterday = player.world.Read<Standings>().yesterday;
    const auto own = std::ranges::find(yesterday, player.Id(), &Standing::uid);
    // Who was not in yesterday's list has no ranks yet and gets an empty reply, not a refusal.
    if (own == yesterday.end()) return ack;
    for (const auto& [map, stage] : own->dayStage) {
        // Two entries for each map, one for the world and one for the player's zone: 3 maps make
        // 6.
        for (const int zone : {Standings::GLOBAL_ZONE, Standings::ZoneOf(player.account->countryCode)}) {
            const auto info = ack->stageRankInfoList.emplace_back(Make<RankDataGet::StageRankInfo>());
            info->mapID = static_cast<int>(map);
            info->maxStage = stage;
            info->zoneID = zone;
            info->ranking = Standings::PlaceOf(player, yesterday, zone,
                                               [map = map](const Standing& one) { return one.DayScore(map); });
            info->rebornCount = own->ReturnsOfDay(map);
        }
    }
    return ack;
}

// What all that an account owns adds up to, by the name of each stat. The shop's wares stand apart in the sum.
void AddFigures(const std::shared_ptr<Player>& other, UserSummary::Ack& ack) {
    constexpr std::pair<STATS, SHOP_BUFF> FROM_SHOP[] = {
        {STATS::LEVEL_DOWN, SHOP_BUFF::MON_LVL_DOWN},
        {STATS::LEVEL_UP, SHOP_BUFF::CHAR_LVL_UP},
        {STATS::QUEST_TIME, SHOP_BUFF::DANCE_TIME_DOWN},
        {STATS::MISSION_BOX_CHANCE, SHOP_BUFF::MISSION_BOX_RATE_UP},
        {STATS::MISSION_BOX_TICKET_CHANCE, SHOP_BUFF::MISSION_BOX_TICKET_RATE_UP},
        {STATS::MISSION_STAT_UP, SHOP_BUFF::MISSION_POWER_UP},
    };
    // Not used by name again, so it is here for what its lifetime does: it must exist before
    // Calculate runs and until it is done.
    const OwnServices asThem(nullptr, Now(), other);
    const auto sum = App::Game::GameStats::Calculate(other->account, 0);
    // Adds the wares to the matching stats, so that others see one figure for both. Stats that
    // come to zero are left out of the reply.
    for (const auto& [stat, ware] : FROM_SHOP) sum->account[stat] += static_cast<float>(sum->shops[ware]);
    for (const auto& [stat, value] : sum->account)
        if (value != 0) ack.stats.Set(EnumName(stat), value);
}

// The made-up ones grow with the stages that they have reached, and return as often every day.
void AddFigures(const Standing& rival, UserSummary::Ack& ack) {
    constexpr int DAYS = 100;
    const int best = rival.maxLv.GetOr(STORY_MAP);
    int returns = 0;
    // Does two things at once: a Reborn of 3 becomes 300 in the reply itself, and that 300 goes
    // into the sum. infobyMap must therefore be filled before, and this may run only once for each
    // reply.
    for (const auto& [map, info] : ack.infobyMap) returns += info->Reborn *= DAYS;
    // Karma is reckoned as if every return had come at half the best stage: for a best of 400, the
    // base of stage 200 times all returns.
    ack.assets.Add(static_cast<int>(ASSET::KARMA_ACCUM),
                   BigInteger(App::Game::ReturnKarma::Base(STORY_MAP, best / 2) * returns).ToNet());
    // The four stats are equal and grow evenly with the best stage: 800 gives 2.
    for (const char* stat : {"HP", "ATK", "DEF", "MDEF"}) ack.stats.Set(stat, static_cast<float>(best) / 400);
    ack.stats.Set("MAX_CHAR_LV", static_cast<float>(Table::Reader().AccountLv[rival.partyLv].CharLvMax()));
}

// When somebody was last here, as far as a guild knows them.
int64_t LastAccess(Player& player, const Standing& one) {
    // The latest visit that any guild knows of counts. Made-up players, and those whom no guild
    // has seen, appear as here right now.
    int64_t seen = 0;
    for (GuildHall* hall : Guilds::In(player).Known(one.uid)) seen = std::max(seen, hall->Find(one.uid)->lastAccess);
    return one.IsRival() || seen == 0 ? Now() : seen;
}

// Of the wallet, others see only all the karma that was ever earned.
void DescribeAccount(const Player& other, UserSummary::Ack& ack) {
    // Relies on the ASSET values for the five maps following KARMA_ACCUM without a gap, in the
    // order of the maps.
    for (int map = 0; map <= 4; ++map) {
        const auto karma = static_cast<ASSET>(static_cast<int>(ASSET::KARMA_ACCUM) + map);
        ack.assets.Add(static_cast<int>(karma), other.Balance(karma).ToNet());
    }
    ack.caveRecord = other.account->caveRecord;
}

}  // namespace

HANDLE(RankDataGet) {
    using enum RankDataGet::Req::Type;
    // Each kind of list has its own type of reply, so ack is replaced as a whole. Both kinds of
    // duel request get the same answer.
    switch (req.rankType) {
        case DUELS_FOR_REWARD:
        case DUELS: ack = DuelRank(player); break;
        case ORE_OF_PLAYERS: ack = OreRankOfPlayer(player); break;
        case ORE_OF_GUILDS: ack = OreRankOfGuild(player); break;
        case STAGES: ack = StageRank(player); break;
        default: throw Refusal(INVALID);
    }
}

HANDLE(UserSummary) {
    const Standings::List& everybody = player.world.Read<Standings>().today;
    // Present nicknames are searched before former ones, so a name that was given up and taken by
    // somebody else leads to its new owner.
    auto one = std::ranges::find(everybody, req.nick, &Standing::nick);
    if (one == everybody.end())
        one = std::ranges::find_if(
            everybody, [&](const Standing& other) { return std::ranges::count(other.formerNicks, req.nick) > 0; });
    Require(one != everybody.end(), "__not_existed_account");
    ack.nick = one->nick;
    ack.partyLv = one->partyLv;
    ack.sealId = one->sealId;
    // Filled before the figures are added, as those of the made-up players read and change these
    // entries.
    for (const auto& [map, maxLv] : one->maxLv) {
        ack.infobyMap.Add(map, Make<UserSummary::info>());
        ack.infobyMap[map]->MaxLv = maxLv;
        ack.infobyMap[map]->Reborn = one->returns.GetOr(map);
    }
    ack.lastAccess = LastAccess(player, *one);
    for (const auto& [ore, amount] : Guilds::In(player).CandyOf(one->uid, CurrentSeason()->idx))
        ack.assets.Add(ore, std::to_string(amount));
    // Made-up players have no account file, so their figures come from the standing alone.
    if (one->IsRival()) return AddFigures(*one, ack);
    if (const AccountFile* file = player.server.accounts->Find(one->uid)) {
        // Built from the saved game. If there is no file, the reply keeps what the standings and
        // guilds have told so far.
        const auto other = std::make_shared<Player>(player.server, one->uid, file->game.json);
        DescribeAccount(*other, ack);
        AddFigures(other, ack);
    }
}

}  // namespace Practice
