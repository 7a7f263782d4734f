/*
 * Downloads ranking files, unpacks them from compressed JSON and hands them to callbacks. The
 * getters differ mainly in path and Keep: Fetch answers from memory, joins a running download or
 * starts one, and Arrived decodes, stores and tells all who wait. Yesterday's contests and the
 * stage maps are also turned into tables from nick to rank, filled before the callback, so that a
 * lookup which found nothing can be repeated there. A callback may run before the getter returns.
 */
#include "model/social/Ranking.h"

#include "core/codec/Zlib.h"
#include "core/enums/STORY_MAP.h"
#include "core/json/NJson.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "model/social/Guild.h"
#include "net/connection/TransQueue.h"
#include "net/records/CaveRanking.h"
#include "net/records/MineRanking.h"

namespace App::Data {
namespace {

using Net::RankTopList;
using Reply = const Ref<Net::AckBase>&;

constexpr int SLOTS = 101;  // slot 0 stays empty
constexpr int YESTERDAY = -1, TODAY = 0;
constexpr int SECONDS_MISSING = 60;  // for which a list that was not there is not looked for again

std::string PathOf(const std::string& file) {
    return Text::Format("{0}/{1}/rank/{2}", Global::Info().S3, Global::Info().Branch, file);
}

std::string Day(int fromToday, std::string_view format = "yyyy-MM-dd") {
    return Global::Utils().ToLocalTime().AddDays(fromToday).ToString(format);
}

std::string StageDay() {
    return Day(Ranking::MAP_STAGE_DAY_NUM, "yyMMdd");
}

// A contest is "mine" or "cave".
std::string ContestPath(const std::string& contest, int fromToday) {
    return PathOf(Text::Format("{0}/{0}.{1}", contest, Day(fromToday)));
}

// Every index mapId - 1 into stageLists depends on this range.
bool IsMap(int mapId) {
    return mapId >= 1 && mapId <= Enum::LAST_MAP;
}

bool CheckMap(int mapId) {
    if (!IsMap(mapId)) AppLogger::Error("MapID : {0}", mapId);
    return IsMap(mapId);
}

const Ranking::RankMap* RanksOf(const std::map<std::string, Ranking::RankMap>& days, const std::string& day) {
    const auto found = days.find(day);
    return found == days.end() ? nullptr : &found->second;
}

}  // namespace

// ALWAYS takes any stored list, UNTIL_TTL only one whose ttl lies ahead, and NEVER skips both the
// stored list and the note that a file was missing. UNTIL_TTL reads the list as a
// RankTopList::BaseAck, so it suits only records of that kind.
template <class Record>
void Ranking::Fetch(const std::string& path, Keep keep, OnRecv cb) {
    if (const auto cached = topRankMap.find(path); cached != topRankMap.end()) {
        const Ref<Net::AckBase> list = cached->second;
        if (keep == Keep::ALWAYS) return cb(nullptr, list);
        if (keep == Keep::UNTIL_TTL && Global::Utils().Secs() < list.As<RankTopList::BaseAck>()->ttl)
            return cb(nullptr, list);
    }

    // Every rival's badge asks for a list that may never have been published.
    if (const auto missing = missingUntil.find(path); missing != missingUntil.end() && keep != Keep::NEVER)
        if (Global::Utils().Secs() < missing->second) return cb(nullptr, Make<Record>());

    // Keep is part of the key because it decides whether Arrived stores the list: today's contest
    // asked for with NEVER must not share a download with a request that remembers. Only the first
    // in the queue starts a job.
    std::vector<OnRecv>& waiting = downloads[{path, keep}];
    waiting.push_back(std::move(cb));
    if (waiting.size() > 1) return;

    using Outcome = const std::optional<std::string>&;
    // A failed download goes on as an empty body. Callers then get an empty list and no error, and
    // unless keep is NEVER the path is left alone for SECONDS_MISSING.
    const auto onEnd = [=, this](const Net::JobItem&, Outcome error, Outcome body) {
        if (error) AppLogger::Warn("{0} : {1}", path, *error);
        Arrived<Record>(path, keep, error ? "" : body.value_or(""));
    };
    // The changing version makes each address new, so that a cache on the way does not return an
    // old copy.
    Net::TransQueue::Inst().AddJob(Text::Format("{0}?version={1}", path, Global::CInfo::FileTimeNow()),
                                   Net::OnRecv(this, onEnd));
}

// Only a list with rankers is remembered, and never today's, which would pass for the final one tomorrow.
template <class Record>
void Ranking::Arrived(const std::string& path, Keep keep, const std::string& body) {
    // The queue is taken out before anybody is told. A callback that asks for the same path again
    // thus starts afresh instead of growing the vector being walked.
    const std::vector<OnRecv> waiting = std::move(downloads.extract({path, keep}).mapped());
    const auto tell = [&](const std::exception* error, Reply list) {
        for (const OnRecv& cb : waiting) Guard("Ranking.OnRecv", [&] { cb(error, list); });
    };

    const auto list = Make<Record>();
    try {
        if (!body.empty()) {
            const std::string json = Zlib::UnZip(body);
            if (std::same_as<Record, Net::CaveRankingAck> && keep == Keep::NEVER)
                AppLogger::Debug("{0} : {1}", path, json);
            Json::DecodeInto(json, *list);
        }
    } catch (const std::exception& error) {
        // A body that cannot be read is the one case that yields an error here; nothing is noted
        // for the path, so the next request downloads again.
        return tell(&error, nullptr);
    }
    // Comes before the tests for emptiness, so a list of nothing but nulls counts as missing, and
    // later loops may use each ranker unchecked.
    std::erase(list->ranker, nullptr);
    if (keep != Keep::NEVER && !list->ranker.empty()) topRankMap[path] = list;
    if (keep != Keep::NEVER && list->ranker.empty()) missingUntil[path] = Global::Utils().Secs() + SECONDS_MISSING;
    tell(nullptr, list);
}

template <class Record>
void Ranking::FetchOfSeason(const std::string& stem, OnRecv cb) {
    if (const auto season = Global::Data::Guild().Season)
        return Fetch<Record>(PathOf(Text::Format("candy/{0}.{1}", stem, season->idx)), Keep::UNTIL_TTL, std::move(cb));
    // Without the season's number there is no path, so the callback hears the error at once.
    const NullError error("The guild season is not known yet.");
    cb(&error, nullptr);
}

template <class Record>
void Ranking::FetchYesterday(const std::string& contest, DayRanks& days, OnRecv cb) {
    // The day is fixed when the request is made; a reply after midnight is still filed under the
    // day it was asked for.
    const auto note = [cb, &days, day = Day(YESTERDAY)](const std::exception* error, Reply list) {
        // Before the caller hears, so that it can look the ranks up.
        if (!error && !list.As<Record>()->ranker.empty() && !days.contains(day)) {
            RankMap& ranks = days[day];
            for (const auto& ranker : list.As<Record>()->ranker)
                if (ranker->context && !ranker->context->nick.empty())
                    ranks.Set(ranker->context->nick, ranker->ranking);
        }
        Guard("Ranking.OnRecv", [&] { cb(error, list); });
    };
    Fetch<Record>(ContestPath(contest, YESTERDAY), Keep::ALWAYS, note);
}

void Ranking::GetPvPTop(int league, int group, OnRecv cb) {
    const std::string file = Text::Format("pvp/pvp.rank.{0}.{1}.{2}", Day(TODAY, "yyMMdd"), league, group);
    Fetch<RankTopList::PvPAck>(PathOf(file), Keep::UNTIL_TTL, std::move(cb));
}

void Ranking::GetUserOreTop(int zoneId, OnRecv cb) {
    FetchOfSeason<RankTopList::CandyUserAck>(Text::Format("user/candy.rank.user.global.zone{0}", zoneId), cb);
}

void Ranking::GetGuildOreTop(int zoneId, OnRecv cb) {
    FetchOfSeason<RankTopList::CandyGuildAck>(Text::Format("guild/candy.rank.guild.global.zone{0}", zoneId), cb);
}

void Ranking::GetCandyUserTop(OnRecv cb) {
    FetchOfSeason<RankTopList::CandyUserAck>("candy.rank.user", std::move(cb));
}

void Ranking::GetCandyGuildTop(OnRecv cb) {
    FetchOfSeason<RankTopList::CandyGuildAck>("candy.rank.guild", std::move(cb));
}

void Ranking::GetKingdomTop(OnRecv cb) {
    Fetch<RankTopList::KingdomAck>(PathOf("kingdom/kingdom.rank"), Keep::UNTIL_TTL, std::move(cb));
}

void Ranking::GetMinePreviousTop(OnRecv cb) {
    Fetch<Net::MineRankingAck>(ContestPath("mine", YESTERDAY), Keep::ALWAYS, std::move(cb));
}

// Each call downloads anew unless the same request is still running.
void Ranking::GetMineCurrentTop(OnRecv cb) {
    Fetch<Net::MineRankingAck>(ContestPath("mine", TODAY), Keep::NEVER, std::move(cb));
}

// Reads the same file as GetMinePreviousTop, but also fills mineRankMap for the lookups by nick.
void Ranking::GetMineTop(OnRecv cb) {
    FetchYesterday<Net::MineRankingAck>("mine", mineRankMap, std::move(cb));
}

void Ranking::GetCavePreviousTop(OnRecv cb) {
    Fetch<Net::CaveRankingAck>(ContestPath("cave", YESTERDAY), Keep::ALWAYS, std::move(cb));
}

void Ranking::GetCaveCurrentTop(OnRecv cb) {
    Fetch<Net::CaveRankingAck>(ContestPath("cave", TODAY), Keep::NEVER, std::move(cb));
}

void Ranking::GetCaveTop(OnRecv cb) {
    FetchYesterday<Net::CaveRankingAck>("cave", caveRankMap, std::move(cb));
}

// A table that is there is returned and cb is dropped. On null, cb hears when the list has come,
// which may be during this very call if the file is in memory; the result is null even then, so cb
// has to look again.
const Ranking::RankMap* Ranking::GetMineTopRanker(OnRecv cb) {
    const RankMap* ranks = RanksOf(mineRankMap, Day(YESTERDAY));
    if (!ranks) GetMineTop(std::move(cb));
    return ranks;
}

const Ranking::RankMap* Ranking::GetCaveTopRanker(OnRecv cb) {
    const RankMap* ranks = RanksOf(caveRankMap, Day(YESTERDAY));
    if (!ranks) GetCaveTop(std::move(cb));
    return ranks;
}

// 0 means either that the nick is not listed or that the table has yet to come, in which case this
// call requests it.
int Ranking::GetMineRank(const std::string& nick) {
    const RankMap* ranks = GetMineTopRanker();
    return ranks ? ranks->GetOr(nick) : 0;
}

int Ranking::GetCaveRank(const std::string& nick, OnRecv cb) {
    const RankMap* ranks = GetCaveTopRanker(std::move(cb));
    return ranks ? ranks->GetOr(nick) : 0;
}

void Ranking::GetMapTop(int zoneId, int mapId, OnRecv cb) {
    const std::string day = StageDay();
    const auto note = [=, this](const std::exception* error, Reply reply) {
        const auto list = reply.As<RankTopList::DailyStageAck>();
        // After an error the list is null and nothing is placed. The first index is 1 for
        // GLOBAL_ZONE_NAME and 0 for any other zone.
        if (CheckMap(mapId) && list && !list->ranker.empty())
            Place(list->ranker, day, stageLists[zoneId == GLOBAL_ZONE_NAME][mapId - 1]);
        Guard("Ranking.OnRecv", [&] { cb(error, reply); });
    };
    const std::string file =
        Text::Format("stage/map{0}/stage.rank.info.global.top100.map{0}.zone{1}.{2}", mapId, zoneId, day);
    Fetch<RankTopList::DailyStageAck>(PathOf(file), Keep::UNTIL_TTL, note);
}

void Ranking::Place(const std::vector<Ref<StageRanker>>& rankers, const std::string& day, StageList& list) {
    list.slots.resize(SLOTS);
    RankMap ranks;
    int nameless = 0;
    for (const auto& ranker : rankers) {
        // The name is written into the ranker itself, so the slots show it too. The number keeps
        // nameless players apart in ranks, where the nick is the key.
        if (ranker->nick.empty()) ranker->nick = "unknown User" + std::to_string(nameless++);
        ranks.Set(ranker->nick, ranker->ranking);
        // Ranks 1, 2, 2, 4 fill slots 1, 2 and 4 here, and the second player of rank 2 replaces
        // the first. The copy below then lays all four out in slots 1 to 4.
        if (ranker->ranking >= 0 && ranker->ranking < SLOTS) list.slots[ranker->ranking] = ranker;
    }
    // Players who share a rank each get a slot, in the order of the file.
    if (std::ranges::adjacent_find(rankers, {}, [](const auto& ranker) { return ranker->ranking; }) != rankers.end())
        std::copy_n(rankers.begin(), std::min<size_t>(rankers.size(), SLOTS - 1), list.slots.begin() + 1);
    list.days[day] = std::move(ranks);
}

const Ranking::RankMap* Ranking::GetMapTopRanker(int zoneId, int mapId, OnRecv cb) {
    // For a map out of range cb is never called.
    if (!CheckMap(mapId)) return nullptr;
    const RankMap* ranks = RanksOf(stageLists[zoneId == GLOBAL_ZONE_NAME][mapId - 1].days, StageDay());
    if (!ranks) GetMapTop(zoneId, mapId, std::move(cb));
    return ranks;
}

// Counts only what GetMapTop has placed and starts no download, so 0 can also mean not loaded.
int Ranking::GetMapRankCount(int zoneId, int mapId) const {
    if (!IsMap(mapId)) return 0;
    const RankMap* ranks = RanksOf(stageLists[zoneId == GLOBAL_ZONE_NAME][mapId - 1].days, StageDay());
    return ranks ? static_cast<int>(ranks->Size()) : 0;
}

Ref<Ranking::StageRanker> Ranking::GetMapRankInfo(int zoneId, int mapId, int rank, bool isList) const {
    if (!IsMap(mapId)) return nullptr;
    const auto& slots = stageLists[zoneId == GLOBAL_ZONE_NAME][mapId - 1].slots;
    // A list row counts from 0, so row 0 means slot 1. The sum is made in 64 bits, where the
    // largest int plus 1 does not overflow. Before the first list is placed there are no slots and
    // the result is null.
    const int64_t slot = int64_t{rank} + isList;
    return slot >= 0 && slot < std::ssize(slots) ? slots[slot] : nullptr;
}

}  // namespace App::Data
