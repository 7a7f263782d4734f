#pragma once

#include <functional>
#include <string>
#include <vector>

#include "net/records/CaveRanking.h"
#include "net/records/MineRanking.h"
#include "practice/account/Player.h"

namespace Practice {

// What other players see of an account, or of a made-up rival.
struct Standing {
    int64_t uid = 0;
    std::string nick;
    std::vector<std::string> formerNicks;  // what talk and lists written before may still call them
    int partyLv = 1;
    int sealId = 1;
    int zone = 0;
    StringMap<int> maxLv, returns;  // by map
    // Of the day, by map: the farthest stage after a return, and the returns of all days before.
    StringMap<int> dayStage, returnsBefore;
    int league = 0, points = 0, win = 0, lose = 0, tie = 0;
    int kingdomStage = 0;
    // The day's farthest shift in the mine and walk through the caves.
    int mineWave = 0;
    Ref<MineRanking::Context> mineShift;  // the time and the teams of that wave
    float caveDistance = 0;
    Ref<CaveRanking::Context> caveWalk;  // the time and the party of that distance
    HAS_FIELDS;

    bool IsRival() const { return uid >= FIRST_RIVAL; }
    int ReturnsOfDay(int64_t map) const { return returns.GetOr(map) - returnsBefore.GetOr(map); }
    double DayScore(int64_t map) const;
    void BeginDay();
    void Note(const MineData& shift);
    void Note(const CaveData& walk);
    void DescribeShift(MineRanking::Context& context) const;
    void DescribeWalk(CaveRanking::Context& context) const;

    static constexpr int64_t FIRST_RIVAL = 900'000'001;
};

// Everybody's standing now and at the end of yesterday; a page of the world's notebook.
struct Standings {
    static constexpr const char* PAGE = "standings";
    static constexpr int GLOBAL_ZONE = 125;

    using List = std::vector<Standing>;
    using Score = std::function<double(const Standing&)>;

    int day = 0;
    List today, yesterday;
    HAS_FIELDS;

    // Notes the player's standing, and renews the top lists now and then.
    static void Arrive(Player& player);
    // The same after a run through the mine or the caves.
    template <class Run>
    static void Note(Player& player, const Run& run) {
        player.world.Page<Standings>().StandingOf(player).Note(run);
        Arrive(player);
    }
    // The name is taken from now on, and all lists have it.
    static void Rename(Player& player);

    // The made-up players: the same every day, but for the heroes who rest.
    static List Rivals(LocalTime day);
    static int ZoneOf(const std::string& countryCode);

    // The players of a zone with a score above 0, best first. Rivals are at home in every zone.
    static List Ranked(List list, int zone, const Score& score);
    // The place from 1, or 0 for somebody who is not ranked.
    static int PlaceOf(const Player& player, const List& list, int zone, const Score& score);
    static int PlaceInLeague(const Player& player);

    const Standing* Find(int64_t uid) const;  // none for a stranger
    const Standing& Of(int64_t uid) const;    // refuses one

private:
    void BeginDay();
    Standing& StandingOf(const Player& player);
};

// What ranks somebody in a league, and 0 for those of another. Rivals fight in all of them.
inline double DuelScore(const Standing& one, int league) {
    return one.IsRival() || one.league == league ? one.points + 1 : 0;
}

// Writes the files of all top lists that this player can ask for to the content server.
void PublishTopLists(Player& player);

}  // namespace Practice
