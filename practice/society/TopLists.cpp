// The files of the top lists.
#include <map>

#include "net/records/CaveRanking.h"
#include "net/records/MineRanking.h"
#include "net/records/RankTopList.h"
#include "practice/Server.h"
#include "practice/account/Calendar.h"
#include "practice/society/Guilds.h"
#include "practice/society/Standings.h"
#include "tables/Tables.h"
#include "tables/rows/CAccountLv.h"

namespace Practice {
namespace {

constexpr int LONGEST_LIST = 100;
constexpr int SECONDS_TO_LIVE = 300;
constexpr int ONLY_GROUP = 1;  // of each league

// One publisher serves one call of PublishTopLists. It looks up the standings, the guilds and the
// season once, so all files written by it rest on the same data. People ranks and writes the lists
// of players; Ore builds its guild list by hand, since those rows introduce no player.
class Publisher {
public:
    explicit Publisher(Player& player) : player(player) {}

    // Ranks yesterday's standings and puts yesterday's date into the file name, so the two must
    // stay together: the score and the filled fields both read the day values of that list.
    void Stages(int zone) {
        for (int map = 1; map <= 4; ++map) {
            const auto score = [map](const Standing& one) { return one.DayScore(map); };
            const std::string file = Text::Format("stage/map{0}/stage.rank.info.global.top100.map{0}.zone{1}.{2}", map,
                                                  zone, Day(-1, "yyMMdd"));
            People<RankTopList::DailyStageAck>(file, all.yesterday, zone, score, [&](auto& row, const Standing& one) {
                row.maxLv = one.dayStage.GetOr(map);
                row.dailyReborn = one.ReturnsOfDay(map);
            });
        }
    }

    void Ore(int zone, const std::string& ofPlayers, const std::string& ofGuilds) {
        // The order comes from a double made by OreScore, while the row shows the amount itself as
        // CandyOf gives it.
        const auto ore = [&](const Standing& one) { return OreScore(guilds.CandyOf(one.uid, season)); };
        People<RankTopList::CandyUserAck>(
            Text::Format("candy/{0}.{1}", ofPlayers, season), all.today, zone, ore,
            [&](auto& row, const Standing& one) { row.candy = guilds.CandyOf(one.uid, season); });

        RankTopList::CandyGuildAck list;
        for (const GuildHall* hall : guilds.RankedByCandy(zone, season)) {
            const auto row = list.ranker.emplace_back(Make<RankTopList::CandyGuildAck::Summary>());
            // The row is already in the list when its size is read, so the first hall gets place 1
            // without adding anything.
            row->ranking = static_cast<int>(list.ranker.size());
            row->gid = hall->gid;
            row->guildName = hall->name;
            row->guildEmblem = hall->emblem;
            row->joinNum = hall->MemberCount();
            row->candy = hall->Candy(season);
        }
        Write(Text::Format("candy/{0}.{1}", ofGuilds, season), list);
    }

    void Duels() {
        std::map<int, int> leagues;  // and their party levels
        // Several account levels can belong to one league. Each later row overwrites the one
        // before, so if levels 10 and 11 both name league 2 and come in that order, league 2 keeps
        // 11.
        for (const auto row : Table::Reader().AccountLv.Values()) leagues[row.PvPLeague()] = row.AccountLevel();
        for (const auto& [league, partyLv] : leagues) {
            const auto points = [league](const Standing& one) { return DuelScore(one, league); };
            // League 3 goes to "pvp/pvp.rank.", then today's date, then ".3.1". DuelScore adds 1
            // to the points, so a fighter of the league with 0 points scores 1 and is listed,
            // while those of other leagues score 0 and drop out.
            People<RankTopList::PvPAck>(Text::Format("pvp/pvp.rank.{0}.{1}.{2}", Day(0, "yyMMdd"), league, ONLY_GROUP),
                                        all.today, Standings::GLOBAL_ZONE, points,
                                        [partyLv](auto& row, const Standing& one) {
                                            // Rivals stand in every league's list, so they take on
                                            // its party level. This replaces what Introduce wrote,
                                            // which works because People calls the fill after it.
                                            if (one.IsRival()) row.level = partyLv;
                                            row.points = one.points;
                                            row.win = one.win;
                                            row.lose = one.lose;
                                            row.tie = one.tie;
                                        });
        }
    }

    void Kingdom() {
        People<RankTopList::KingdomAck>("kingdom/kingdom.rank", all.today, Standings::GLOBAL_ZONE,
                                        &Standing::kingdomStage, [](auto& row, const Standing& one) {
                                            row.stageNo = one.kingdomStage;
                                            row.karma = "0";
                                        });
    }

    // The day in the file name and the standings are passed separately, and the caller must pair
    // them: -1 with yesterday, 0 with today.
    void Contests(int fromToday, const Standings::List& standings) {
        People<MineRankingAck>("mine/mine." + Day(fromToday), standings, Standings::GLOBAL_ZONE, &Standing::mineWave,
                               [](auto& row, const Standing& one) {
                                   row.score = one.mineWave;
                                   // The context exists by now and already names the player;
                                   // People made it before calling this.
                                   one.DescribeShift(*row.context);
                               });
        People<CaveRankingAck>("cave/cave." + Day(fromToday), standings, Standings::GLOBAL_ZONE,
                               &Standing::caveDistance, [](auto& row, const Standing& one) {
                                   row.score = one.caveDistance;
                                   one.DescribeWalk(*row.context);
                               });
    }

private:
    static std::string Day(int fromToday, std::string_view format = "yyyy-MM-dd") {
        return Global::Utils().ToLocalTime().AddDays(fromToday).ToString(format);
    }

    // The lists name the same things in slightly different ways.
    template <class Row>
    void Introduce(Row& row, const Standing& one) {
        // Somebody without a guild has no hall, and the guild fields of the row keep their
        // defaults.
        const GuildHall* hall = guilds.Of(one.uid);
        row.nick = one.nick;
        if (hall) row.guildName = hall->name;
        if constexpr (requires { row.sealId; }) row.sealId = one.sealId;
        // Rows with a level call the emblem guildEmblem, the others have partyLv and emblem. The
        // choice falls at compile time, so a new row type that mixes the two pairs doesn't
        // compile.
        if constexpr (requires { row.level; }) {
            row.level = one.partyLv;
            if (hall) row.guildEmblem = hall->emblem;
        } else {
            row.partyLv = one.partyLv;
            if (hall) row.emblem = hall->emblem;
        }
    }

    // Ranks the standings, introduces each player, lets the caller fill in the rest and writes the
    // file. When nobody is ranked, a file with an empty list is still written.
    template <class File, class Fill>
    void People(const std::string& file, const Standings::List& standings, int zone, const Standings::Score& score,
                Fill fill) {
        File list;
        using Row = std::decay_t<decltype(*list.ranker[0])>;
        for (const Standing& one : Standings::Ranked(standings, zone, score)) {
            // Checked before a row is added, so the list ends with exactly 100 rows at most, and
            // entryCount below leaves out whoever is cut off.
            if (list.ranker.size() == LONGEST_LIST) break;
            Row& row = *list.ranker.emplace_back(Make<Row>());
            row.ranking = static_cast<int>(list.ranker.size());
            // Mine and cave rows keep the player in a context of their own. It must be made first,
            // as both Introduce and the fill write into it.
            if constexpr (requires { row.context; }) {
                row.context = Make<typename Row::Context>();
                Introduce(*row.context, one);
                ++list.entryCount;
            } else {
                Introduce(row, one);
            }
            fill(row, one);
        }
        Write(file, list);
    }

    template <class File>
    void Write(const std::string& file, File& list) {
        // The end of the file's life is a point in time, not a length: written at 1000, it says
        // 1300. Files without the field go out as they are.
        if constexpr (requires { list.ttl; }) list.ttl = Now() + SECONDS_TO_LIVE;
        player.server.content.Keep("/live/rank/" + file, Json::Encode(list));
    }

    // Must stay the first field: fields are initialised in the order of their declaration, and the
    // next two use it.
    Player& player;
    const Standings& all = player.world.Read<Standings>();
    Guilds& guilds = Guilds::In(player);
    const int season = CurrentSeason()->idx;
};

}  // namespace

void PublishTopLists(Player& player) {
    player.topListsPublished = Now();
    Publisher publisher(player);
    // Should the player's own zone be the global one, the second round writes the same files
    // again.
    for (const int zone : {Standings::GLOBAL_ZONE, Standings::ZoneOf(player.account->countryCode)}) {
        publisher.Stages(zone);
        publisher.Ore(zone, Text::Format("user/candy.rank.user.global.zone{0}", zone),
                      Text::Format("guild/candy.rank.guild.global.zone{0}", zone));
    }
    // The global ore lists are written once more under these shorter names.
    publisher.Ore(Standings::GLOBAL_ZONE, "candy.rank.user", "candy.rank.guild");
    publisher.Duels();
    publisher.Kingdom();
    publisher.Contests(-1, player.world.Read<Standings>().yesterday);
    publisher.Contests(0, player.world.Read<Standings>().today);
}

}  // namespace Practice
