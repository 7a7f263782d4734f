/*
 * Keeps what players show of themselves to others, for today and yesterday, and ranks it. Arrive
 * is the way in: it turns the day if needed, rebuilds the player's Standing from the account and
 * publishes the top lists when they are due. What the account does not supply, such as the day's
 * best stages, mine shift and cave walk, is carried over from the earlier Standing, and BeginDay
 * empties it. Made-up rivals are put into both lists at each turn of the day and are ranked like
 * players.
 */
#include "practice/society/Standings.h"

#include "model/rules/Duels.h"
#include "model/rules/MapRules.h"
#include "practice/account/CaveNotes.h"
#include "practice/server/Refusal.h"
#include "tables/Tables.h"
#include "tables/rows/CGlobalCountry.h"
#include "tables/rows/CMapData.h"

namespace Practice {

FIELDS_OF(Standing, uid, nick, formerNicks, partyLv, sealId, zone, maxLv, returns, dayStage, returnsBefore, league,
          points, win, lose, tie, kingdomStage, mineWave, mineShift, caveDistance, caveWalk);
FIELDS_OF(Standings, day, today, yesterday);

namespace {

namespace MapRules = App::Data::MapRules;

constexpr int SECONDS_BETWEEN_LISTS = 300;
constexpr int NO_ZONE = -100;
constexpr int FIRST_FACE = 2;  // of the seals that show heroes

// Nickname and best stage of the story map, from which all else follows.
constexpr std::pair<const char*, int> RIVALS[] = {
    {"Wickerwren", 880},   {"OldTallow", 745},  {"Marigloam", 610},   {"Tinderbell", 520},
    {"SootAndSugar", 430}, {"Pennywick", 365},  {"Mothwhistle", 290}, {"Emberlyn", 225},
    {"DrowsyOtter", 170},  {"Candlewisp", 120}, {"Fenlight", 75},     {"LittleMatch", 30},
};

// By map: the part of that stage which they reach there, and the part which counts their returns of a day.
constexpr std::tuple<int, int, int> SHARES[] = {{STORY_MAP, 1, 60}, {2, 6, 150}, {3, 8, 200}, {4, 10, 250}};

// One run goes on at a time. It is of this day when it began after a return, from whatever map.
void NoteRun(Standing& standing, const Account& account) {
    // Without a return on some map today, the run may have begun on an earlier day, so nothing of
    // it is noted.
    const auto hasReturned = [&](const auto& entry) { return standing.ReturnsOfDay(entry.first) > 0; };
    if (std::ranges::none_of(standing.returns, hasReturned)) return;
    const auto note = [&](int map, int nowMax) {
        // The stage reached is the one after nowMax, but not beyond the map's last: 41 gives 42. A
        // nowMax of 0 means no run, and the day's best is only ever raised.
        const int stage = nowMax > 0 ? std::min(nowMax + 1, MapRules::LastStage(map)) : 0;
        if (stage > standing.dayStage.GetOr(map)) standing.dayStage.Set(map, stage);
    };
    note(STORY_MAP, account.nowMax);
    for (const auto& planet : account.maps) note(planet->mapID, planet->nowMax);
}

// `earlier` has what came before on this day.
Standing Describe(Player& player, const Standing& earlier) {
    const Account& account = *player.account;
    Standing standing{.uid = player.Id(),
                      .nick = player.Name(),
                      .formerNicks = earlier.formerNicks,
                      .partyLv = account.partyLv,
                      .sealId = account.currentSeal,
                      .zone = Standings::ZoneOf(account.countryCode),
                      .maxLv = {{STORY_MAP, account.maxLv}},
                      .returns = {{STORY_MAP, MapRules::ReturnsOn(account, STORY_MAP)}},
                      .dayStage = earlier.dayStage,
                      .returnsBefore = earlier.returnsBefore,
                      .league = account.pvp->league,
                      .points = account.pvp->points,
                      .win = account.pvp->win,
                      .lose = account.pvp->lose,
                      .tie = account.pvp->tie,
                      .kingdomStage = account.capsuleKingdomStage,
                      .mineWave = earlier.mineWave,
                      .mineShift = earlier.mineShift,
                      .caveDistance = earlier.caveDistance,
                      .caveWalk = earlier.caveWalk};
    // A first description has no earlier nickname, so nothing is added then.
    if (!earlier.nick.empty() && earlier.nick != standing.nick) standing.formerNicks.push_back(earlier.nick);
    for (const auto& planet : account.maps) {
        standing.maxLv.Add(planet->mapID, planet->maxLv);
        standing.returns.Add(planet->mapID, MapRules::ReturnsOn(account, planet->mapID));
    }
    NoteRun(standing, account);
    return standing;
}

// Writes what a rival has done on one map. A map that is unknown or needs a higher party level is
// left out altogether; a rival who cannot return there yet keeps the best stage but gets no run of
// the day.
void RunRival(Standing& rival, int mapId, int best, int returns) {
    const auto map = Table::Reader().MapData.Find(mapId);
    if (!map || rival.partyLv < map.ReqPartyLv()) return;
    rival.maxLv.Set(mapId, best);
    if (best < map.MinStageForReborn() || returns == 0) return;
    rival.returns.Set(mapId, returns);
    rival.dayStage.Set(mapId, best);
}

// Takes six heroes in a row, starting further on for each rival and wrapping after the last. Rival
// 4 starts at 12, so 1013, 1014 and 1001 play and 1002 to 1004 are held. Six is less than 14, so
// none appears twice.
Ref<MineRanking::Context> ShiftOfRival(int rival, int wave) {
    constexpr int FIRST_HERO = 1001, HEROES = 14, TEAM = 3, SECONDS_A_WAVE = 14;
    const auto shift = Make<MineRanking::Context>();
    shift->playTime = wave * SECONDS_A_WAVE;
    for (int i = 0; i < 2 * TEAM; ++i) {
        const auto member = Make<MineMember>();
        member->idx = FIRST_HERO + (rival * TEAM + i) % HEROES;
        member->Level = wave;
        member->Grade = wave / 4 + 1;
        (i < TEAM ? shift->playList : shift->holdList).push_back(member);
    }
    return shift;
}

// Skips the heroes who rest on that day, which is why rivals are made anew for each date. The loop
// goes round the 14 once at most, so nobody walks twice, and the party is smaller than four if too
// many rest.
Ref<CaveRanking::Context> WalkOfRival(int rival, int metres, LocalTime day) {
    constexpr int FIRST_HERO = 1001, HEROES = 14, PARTY = 4;
    const auto walk = Make<CaveRanking::Context>();
    const std::vector<int> resting = RestingOn(day);
    walk->playTime = metres * 3 / 4;
    for (int i = 0; i < HEROES && walk->pcList.size() < PARTY; ++i) {
        const int idx = FIRST_HERO + (rival * PARTY + i) % HEROES;
        if (std::ranges::count(resting, idx) > 0) continue;
        const auto& member = walk->pcList.emplace_back(Make<CaveMember>());
        member->idx = idx;
        member->grade = metres / 40 + 1;
    }
    return walk;
}

void MeetRivals(Standings::List& list, LocalTime day) {
    // Former rivals go first, or they would stand in the list twice. The new ones are put in
    // front, which also places them before players with an equal score, as Ranked sorts stably.
    std::erase_if(list, &Standing::IsRival);
    const Standings::List rivals = Standings::Rivals(day);
    list.insert(list.begin(), rivals.begin(), rivals.end());
}

}  // namespace

void Standing::DescribeShift(MineRanking::Context& context) const {
    context.idx = mineWave;
    // Without a shift only the wave is filled in, and the rest of the context stays as the caller
    // gave it.
    if (!mineShift) return;
    context.playTime = mineShift->playTime;
    context.playList = mineShift->playList;
    context.holdList = mineShift->holdList;
}

void Standing::DescribeWalk(CaveRanking::Context& context) const {
    context.distance = caveDistance;
    if (!caveWalk) return;
    context.playTime = caveWalk->playTime;
    context.pcList = caveWalk->pcList;
}

// Among equals the number of returns decides.
double Standing::DayScore(int64_t map) const {
    const int stage = dayStage.GetOr(map);
    // Returns count as thousandths and stop at 999, so they never outweigh a stage: stage 42 with
    // 5 returns scores 42.005. Without a run the score is 0, which Ranked leaves out.
    return stage > 0 ? stage + std::min(ReturnsOfDay(map), 999) / 1000.0 : 0;
}

void Standing::BeginDay() {
    dayStage = {};
    // The total so far becomes the base from which the new day's returns are counted.
    returnsBefore = returns;
    // League 0 stays 0; a player in any other is placed again by party level.
    if (league != 0) league = App::Data::LeagueAt(partyLv);
    win = lose = tie = 0;
    mineWave = 0;
    mineShift = nullptr;
    caveDistance = 0;
    caveWalk = nullptr;
}

void Standing::Note(const MineData& shift) {
    // An equal wave does not replace the shift, so the first to reach it stays.
    if (shift.idx <= mineWave) return;
    mineWave = shift.idx;
    mineShift = Make<MineRanking::Context>();
    mineShift->playTime = shift.playTime;
    mineShift->playList = shift.playList;
    mineShift->holdList = shift.holdList;
}

void Standing::Note(const CaveData& walk) {
    // Only whole metres count: after 120.3 a walk of 120.9 changes nothing, while 121.0 does.
    const float distance = std::floor(walk.distance);
    if (distance <= caveDistance) return;
    caveDistance = distance;
    caveWalk = Make<CaveRanking::Context>();
    caveWalk->playTime = walk.playTime;
    caveWalk->pcList = walk.pcList;
}

Standings::List Standings::Rivals(LocalTime day) {
    List rivals;
    for (const auto& [nick, stage] : RIVALS) {
        // All of a rival follows from the one stage, in whole numbers: 880 gives party level 9,
        // and 30 gives 1. The number is read before the rival is added, so the first is 0.
        const int number = static_cast<int>(rivals.size()), partyLv = stage / 100 + 1;
        // Below the level that the mine asks for, the wave is 0, and so is the cave's distance
        // below its own. Stage 880 otherwise gives wave 58 and 1320 metres.
        const int wave = partyLv >= Table::ConstInt("Mine_EnterForReqLv") ? stage / 15 : 0;
        const int metres = partyLv >= Table::ConstInt("Cave_EnterForReqLv") ? stage * 3 / 2 : 0;
        rivals.push_back({.uid = Standing::FIRST_RIVAL + number,
                          .nick = nick,
                          .partyLv = partyLv,
                          .sealId = FIRST_FACE + number,
                          .points = stage / 4,
                          .win = stage / 40,
                          .lose = 5,
                          .kingdomStage = stage / 20,
                          .mineWave = wave,
                          .mineShift = ShiftOfRival(number, wave),
                          .caveDistance = static_cast<float>(metres),
                          .caveWalk = WalkOfRival(number, metres, day)});
        // Stage 880 on map 2, for example, gives a best of 880 / 6 = 146 and 880 / 150 = 5
        // returns.
        for (const auto& [map, stages, returns] : SHARES) RunRival(rivals.back(), map, stage / stages, stage / returns);
    }
    return rivals;
}

int Standings::ZoneOf(const std::string& countryCode) {
    const auto country = Table::Reader().GlobalCountry.Find(countryCode);
    return country ? country.ZoneID() : NO_ZONE;
}

void Standings::Arrive(Player& player) {
    const Standings& all = player.world.Read<Standings>();
    const bool newDay = all.day != Today();
    // Has to come before the player is looked up; otherwise yesterday's stages, shift and walk
    // would be carried into the new day.
    if (newDay) player.world.Page<Standings>().BeginDay();

    const Standing* known = all.Find(player.Id());
    // A copy, because the entry itself is overwritten below, and a player who is not listed yet
    // starts from an empty one.
    const Standing earlier = known ? *known : Standing();
    const Standing now = Describe(player, earlier);
    // Compared in encoded form, so the page is asked for writing only when some field has changed.
    if (Json::Encode(now) != Json::Encode(earlier)) player.world.Page<Standings>().StandingOf(player) = now;
    // The first arrival of a day publishes at once, others when 300 seconds have passed since this
    // player's last time.
    if (newDay || Now() - player.topListsPublished >= SECONDS_BETWEEN_LISTS) PublishTopLists(player);
}

void Standings::BeginDay() {
    const LocalTime date = Global::Utils().ToLocalTime(), before = date.AddDays(-1);
    // The exchange already sets the new day and gives the old one, which is then compared with
    // yesterday's date.
    const bool playedYesterday = std::exchange(day, Today()) == before.DateNumber();
    // When the last day played was yesterday, its results are kept before the reset. After a
    // longer gap they are too old to count as yesterday's, so the copy is made after it and has
    // the players without their runs.
    if (playedYesterday) yesterday = today;
    for (Standing& one : today) one.BeginDay();
    if (!playedYesterday) yesterday = today;  // without any run
    // Each list gets rivals for its own date, since the resting heroes differ.
    MeetRivals(yesterday, before);
    MeetRivals(today, date);
}

void Standings::Rename(Player& player) {
    // Yesterday's entry is changed here because Arrive rebuilds only today's. Arrive also files
    // the old nickname under the former ones, and the 0 below makes it publish without waiting.
    for (Standing& one : player.world.Page<Standings>().yesterday)
        if (one.uid == player.Id()) one.nick = player.account->nick;
    player.topListsPublished = 0;
    Arrive(player);
}

Standing& Standings::StandingOf(const Player& player) {
    const auto found = std::ranges::find(today, player.Id(), &Standing::uid);
    // Adding an entry may move the others, so a pointer from Find must not be used after this.
    return found == today.end() ? today.emplace_back(Standing{.uid = player.Id()}) : *found;
}

// Works on its own copy and leaves the caller's list as it was. Scores of 0 or less drop out, and
// rivals stay in whatever zone is asked for.
Standings::List Standings::Ranked(List list, int zone, const Score& score) {
    std::erase_if(list, [&](const Standing& one) {
        return score(one) <= 0 || (zone != GLOBAL_ZONE && one.zone != zone && !one.IsRival());
    });
    std::ranges::stable_sort(list, std::greater(), score);
    return list;
}

// Places count from 1; 0 means that the player is not ranked, for want of a score or for being in
// another zone.
int Standings::PlaceOf(const Player& player, const List& list, int zone, const Score& score) {
    const List ranked = Ranked(list, zone, score);
    const auto own = std::ranges::find(ranked, player.Id(), &Standing::uid);
    return own == ranked.end() ? 0 : static_cast<int>(own - ranked.begin()) + 1;
}

int Standings::PlaceInLeague(const Player& player) {
    const PvP& own = *player.account->pvp;
    // Without a team the player has no place, whatever the points say.
    if (own.team.empty()) return 0;
    return PlaceOf(player, player.world.Read<Standings>().today, GLOBAL_ZONE,
                   [&](const Standing& one) { return DuelScore(one, own.league); });
}

const Standing* Standings::Find(int64_t uid) const {
    const auto found = std::ranges::find(today, uid, &Standing::uid);
    return found == today.end() ? nullptr : &*found;
}

// For callers who need the standing to exist: it refuses where Find would give null.
const Standing& Standings::Of(int64_t uid) const {
    const Standing* found = Find(uid);
    Require(found != nullptr);
    return *found;
}

}  // namespace Practice
