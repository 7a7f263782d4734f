#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/enums/STATS.h"
#include "net/operations/Guilds.h"
#include "net/operations/Missions.h"
#include "tables/rows/CMissionInfo.h"
#include "tables/rows/CMissionReward.h"
#include "tables/rows/CMissionText.h"

// The rules of missions that their screens share.
namespace MissionUtil {

using App::Net::SoloMission;

std::string GetMissionGradeString(int grade);  // "D" to "S"; empty for any other
// The first row of that type, or the empty one.
TBL::Data::CMissionInfo GetMissionInfo(int type);
TBL::Data::CMissionText GetMissionText(int type);
std::vector<TBL::Data::CMissionReward> GetMissionRewardData(int rewardId);

// What a hero's stat counts on a mission that asks for it.
float CalculateStat(App::Enum::STATS type, float value);
// How much a party has to do for one chance of a reward. 0: there are none.
int TargetOf(const SoloMission& mission);
// The chances that a party has reached after so many seconds.
int ChancesAfter(const SoloMission& mission, int64_t seconds);
// The seconds after which a party stays no longer.
int64_t LongestTime();

// The heroes who are out on a mission; and the player's others, in the order of the inventory.
std::vector<int> HeroesOut();
std::vector<int> HeroesAtHome();

// How far a party is that is out.
struct Progress {
    explicit Progress(const SoloMission& mission);

    int64_t seconds;     // under way, up to the longest time
    float share;         // of that time
    bool isOver;         // the time is full
    int chances;         // reached
    int target;          // of each
    int towardNext = 0;  // done for the next one
};

}  // namespace MissionUtil

namespace App::Data {

void Take(const Net::GuildMissionList::Ack& ack);
void Take(const Net::SoloMissionStart::Ack& ack, int64_t mission);
void Take(const Net::SoloMissionEnd::Ack& ack, int64_t mission);
void Take(const Net::SoloMissionRenewal::Ack& ack);

}  // namespace App::Data
