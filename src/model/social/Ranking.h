#pragma once

#include <array>
#include <exception>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Service.h"
#include "net/records/RankTopList.h"

namespace App::Data {

// The top lists, which the server publishes as files: it downloads and caches them, and knows who was on top
// yesterday. A file that is not there gives an empty list and no error.
class Ranking : public Object {
public:
    // The error or null, and the list, to be taken with As<...>().
    using OnRecv = Handler<const std::exception*, const Ref<Net::AckBase>&>;
    using RankMap = OrderedMap<std::string, int>;  // by nickname
    using StageRanker = Net::RankTopList::DailyStageAck::Summary;

    static constexpr int GLOBAL_ZONE_NAME = 125;
    static constexpr int MAP_STAGE_DAY_NUM = -1;  // the stage lists are yesterday's

    // Cached until their `ttl`.
    void GetPvPTop(int league, int group, OnRecv cb);  // RankTopList::PvPAck
    void GetUserOreTop(int zoneId, OnRecv cb);         // CandyUserAck
    void GetGuildOreTop(int zoneId, OnRecv cb);        // CandyGuildAck
    void GetCandyUserTop(OnRecv cb);
    void GetCandyGuildTop(OnRecv cb);
    void GetKingdomTop(OnRecv cb);
    void GetMapTop(int zoneId, int mapId, OnRecv cb);  // DailyStageAck

    // MineRankingAck and CaveRankingAck: yesterday's is kept, today's always downloaded.
    void GetMinePreviousTop(OnRecv cb);
    void GetMineCurrentTop(OnRecv cb);
    void GetMineTop(OnRecv cb = nullptr);  // yesterday's, noting the ranks
    void GetCavePreviousTop(OnRecv cb);
    void GetCaveCurrentTop(OnRecv cb);
    void GetCaveTop(OnRecv cb = nullptr);

    // These start the download when the list is not there yet, and answer null or 0 meanwhile.
    const RankMap* GetMineTopRanker(OnRecv cb = nullptr);
    const RankMap* GetCaveTopRanker(OnRecv cb = nullptr);
    const RankMap* GetMapTopRanker(int zoneId, int mapId, OnRecv cb = nullptr);
    int GetMineRank(const std::string& nick);
    int GetCaveRank(const std::string& nick, OnRecv cb = nullptr);

    int GetMapRankCount(int zoneId, int mapId) const;
    Ref<StageRanker> GetMapRankInfo(int zoneId, int mapId, int rank, bool isList) const;  // a list counts from 0

private:
    enum class Keep { UNTIL_TTL, ALWAYS, NEVER };
    using DayRanks = std::map<std::string, RankMap>;  // by date

    // The stage list of one map, global or of the local zone in use.
    struct StageList {
        DayRanks days;
        std::vector<Ref<StageRanker>> slots;  // by rank
    };

    template <class Record>
    void Fetch(const std::string& path, Keep keep, OnRecv cb);
    template <class Record>
    void FetchOfSeason(const std::string& stem, OnRecv cb);
    template <class Record>
    void FetchYesterday(const std::string& contest, DayRanks& days, OnRecv cb);
    template <class Record>
    void Arrived(const std::string& path, Keep keep, const std::string& body);
    static void Place(const std::vector<Ref<StageRanker>>& rankers, const std::string& day, StageList& list);

    std::map<std::string, Ref<Net::AckBase>> topRankMap;                    // by path
    std::map<std::string, int64_t> missingUntil;                            // by path
    std::map<std::pair<std::string, Keep>, std::vector<OnRecv>> downloads;  // who waits for each
    DayRanks mineRankMap, caveRankMap;
    std::array<std::array<StageList, 4>, 2> stageLists;  // local and global, by map
};

}  // namespace App::Data

namespace Global::Data {

inline App::Data::Ranking& Ranking() {
    return Service<App::Data::Ranking>();
}

}  // namespace Global::Data
