#pragma once

#include "net/operations/AssetApplyGold.h"
#include "net/operations/Stages.h"
#include "practice/account/Player.h"
#include "tables/Tables.h"

// The rules of the stages that the story map and the planets share.
namespace Practice::Road {

using StageRewardMap = StringMap<Ref<StageReward>>;

// How far a party can get before the client has to report.
inline constexpr int STAGES_BETWEEN_REPORTS = 10;
// And how far before one arrives: a party may be quicker than its line.
inline constexpr int MOST_STAGES_UNTOLD = 4 * STAGES_BETWEEN_REPORTS;

// The progress on one map. The story map's stands in the account itself, a planet's in its entry.
struct Track {
    static Track OfStory(Player& player);
    static Track OfPlanet(Player& player);  // the one being played; refuses when there is none
    static Track OfPlayed(Player& player);
    static Track Of(Player& player, Account::Map& planet);

    // The party stands on this stage, and so has cleared all before it.
    void MoveTo(int stageNo) const;
    // The same by a report. One that was made before the party heard where the server has brought it leads only
    // forward.
    void Follow(int stageNo, int carries) const;
    // Chests that lie before this stage, unclaimed, come with later wins.
    void PassChests(int stageNo) const;
    // Seconds of this run, by which a night pays: those that were played, and what the other stages would have taken.
    int64_t PlayedUntil(int stage) const;
    double Carried() const;

    Player& player;
    int mapId;
    int lastStage;
    Account::Reborn& reborn;
    int &stage, &nowMax, &maxLv;
    std::vector<int>& slots;
    StageRewardMap& stageReward;
};

// What doubling an absence costs and brings.
struct Doubling {
    int carries = 0;  // of the run, with that absence
    int mapId = 0;
    int returns = 0;
    int price = 0;
    int fromStage = 0;
    int toStage = 0;
    int farthest = 0;  // that the party can reach
    BigInteger gold;
    HAS_FIELDS;
};

// What the server remembers of the stages.
struct Notes {
    static constexpr const char* PAGE = "road";

    BigInteger goldSeen;     // the most gold that the client can have, by all that it has reported
    BigInteger goldGiven;    // by the server, and perhaps in an answer that the client never had
    BigInteger stageGold;    // what a stage pays, as last reported
    float returnBonus = 0;   // the party's REBIRTH_REWARD, as last reported
    int64_t runBegan = 0;    // of the map being played, later by all the time that nobody fought there
    int64_t lastOnRoad = 0;  // when the road was last heard of, later by all the time that the game stood still since
    int64_t played = 0;      // its seconds until the farthest stage
    int carried = 0;         // its stages that nobody fought for: those of absences, jumps and a head start
    bool justReturned = false;  // no gold was reported since
    int64_t awayBefore = 0;     // seconds before a trip on which nobody gets anywhere alone: the road pays them
    int day = 0;
    StringMap<int> returnsThatDay;  // by map
    StringMap<int> bestAtReturn;    // by map: the best stage that the party has come home from
    StringMap<float> timers;        // the seconds left of running shop items, as last reported
    std::vector<int> friends;       // boxes that were passed by, mostly with heroes: they come with the next fights won
    std::vector<Doubling> doublings;  // on offer; the player may read an older one while the server hears of another
    HAS_FIELDS;

    int ReturnsToday(int mapId) const { return day == Today() ? returnsThatDay.GetOr(mapId) : 0; }
    void CountReturn(int mapId, int bestStage);
    void BeginRun();
    // So many seconds were no part of the run.
    void StandStill(int64_t seconds);
};

// The stages up to `last` at which a row of a table puts something; none without a distance between them.
template <class Row>
std::vector<int> StagesOf(Row row, int last) {
    std::vector<int> stages;
    if (row.EverynStage() < 1) return stages;
    for (int stage = row.StageMin(); stage <= std::min(row.StageMax(), last); stage += row.EverynStage())
        stages.push_back(stage);
    return stages;
}

// The boxes along a run that begins now, after so many returns.
StageRewardMap StageRewards(Player& player, int mapId, int returns);

// The boxes that a run passes on its way to a stage, whatever the day's limit.
std::vector<int> BoxesOnTheWay(Player& player, int mapId, int toStage);

// Stores what a begin report says beside its stage: total HP, running shop items and the heroes' own texts.
void StoreReport(Player& player, const ScenarioBegin::Req& report);
void StoreTimers(Player& player, const StringMap<Ref<ScenarioBegin::Req::BuffTime>>& reported);

// Checks and stores a gold sync with its level-ups. `stage` is where the party stands on the map being played.
void ApplyGold(Player& player, const AssetApplyGold::Req& sync, int stage);

// Grants the box of a cleared stage, if it still has one, else that of a friend.
void ClaimStageReward(Player& player, StageRewardMap& rewards, int stage, ScenarioEnd::Ack& ack);

// A new day has chests again, also for a run that began when the day before had none left.
void LayChests(Player& player);

// Brings the party on as far as it has walked meanwhile, and offers to double that.
Ref<CheckOffReward::Ack> GrantOffline(const Track& track, const ScenarioBegin::Req& report, int64_t seconds);

// Brings the party on to a stage. Grants gold, and the boxes before that stage; heroes among them only follow.
Ref<OffRewards> Carry(const Track& track, int toStage, const BigInteger& gold);

// Who stays at home is away, also with the game open.
void CountHoursAtHome(Player& player);

// The strength of a lasting shop item at a level.
double BuffValue(const TBL::Data::CShop& row, int level);

// The karma of a return from a cleared stage of the story map, before every bonus.
double BaseKarma(int stage);
double BaseKarma(const Track& track, int stage);  // of the track's map

}  // namespace Practice::Road
