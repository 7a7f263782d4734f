#pragma once

#include "core/enums/SHOP_BUFF.h"
#include "net/operations/AssetApplyGold.h"
#include "net/operations/Stages.h"
#include "practice/account/Player.h"
#include "tables/Tables.h"

// The rules of the stages that the story map and the planets share.
namespace Practice::Road {

using StageRewardMap = StringMap<Ref<StageReward>>;

// How far a party can get before a report arrives.
inline constexpr int MOST_STAGES_UNTOLD = 40;

// The progress on one map. The story map's stands in the account itself, a planet's in its entry.
struct Track {
    static Track OfStory(Player& player);
    static Track OfPlanet(Player& player);  // the one being played; refuses when there is none
    static Track OfPlayed(Player& player);
    static Track Of(Player& player, Account::Map& planet);

    // The party stands on this stage, and so has cleared all before it.
    void MoveTo(int stageNo) const;
    // The same by a report, unless it was made before the server has brought the party on.
    void Follow(int stageNo) const;

    Player& player;
    int mapId;
    int lastStage;
    Account::Reborn& reborn;
    int &stage, &nowMax, &maxLv;
    std::vector<int>& slots;
    StageRewardMap& stageReward;
};

// What doubling the latest absence costs and brings; once.
struct Doubling {
    int mapId = 0;  // 0: there is none
    int returns = 0;
    int price = 0;
    int toStage = 0;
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
    int64_t lastOnRoad = 0;  // when the road was last heard of
    int begun = 0;           // the farthest stage of this run
    int fought = 0;          // how many of its stages were fought for, and for how many seconds
    double played = 0;
    int broughtTo = 0;  // the stage that the server has brought the party to, until a report comes from there
    int day = 0;
    StringMap<int> returnsThatDay;  // by map
    StringMap<int> bestAtReturn;    // by map: the best stage that the party has come home from
    Doubling doubling;
    HAS_FIELDS;

    int ReturnsToday(int mapId) const { return day == Today() ? returnsThatDay.GetOr(mapId) : 0; }
    void CountReturn(int mapId, int bestStage);
    // A report tells of a stage, and how long the fight before it took.
    void CountFights(int stageNo, int seconds);
    // Seconds since the road was last heard of, when they make an absence, else 0.
    int64_t TimeAway() const;
    // An absence waits for a begin report that pays it.
    void HearOfRoad();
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

// Stores what a begin report says beside its stage: total HP and the heroes' own texts.
void StoreReport(Player& player, const ScenarioBegin::Req& report);

// Checks and stores a gold sync with its level-ups.
void ApplyGold(Player& player, const AssetApplyGold::Req& sync);

// Grants the box of a cleared stage, or one that the party has passed by, like a friend's.
void ClaimStageReward(Player& player, StageRewardMap& rewards, int stage, ScenarioEnd::Ack& ack);

// Brings the party on as far as it has walked meanwhile, and offers to double that.
Ref<CheckOffReward::Ack> GrantOffline(const Track& track, const ScenarioBegin::Req& report, int64_t seconds);

// Brings the party on to a stage. Grants gold and the boxes before that stage; heroes among them come with a later win.
Ref<OffRewards> Carry(const Track& track, int toStage, const BigInteger& gold);

// What the lasting shop items of a kind add up to.
double BoughtBuff(const Account& account, SHOP_BUFF kind);

}  // namespace Practice::Road
