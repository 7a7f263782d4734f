/*
 * Lists the fields of the stage and map records and decides which finished battles are worth a
 * report.
 */
#include "net/operations/Stages.h"

#include "engine/base/Service.h"

namespace App::Net {

FIELDS_OF(CheckOffRewardAck, rewards, stageNo, stageReward, candyList, luckyCoin);
FIELDS_OF(DoubleOffReward::Ack, remain);
FIELDS_OF(ScenarioBegin::Req::BuffTime, ttl, coolTime, time);
FIELDS_OF(ScenarioBegin::Req, reborn, stageNo, totalHp, golds, quest, coolTime, speed, playTime, slots, maxLv, stats,
          buffs, param, gainStone);
FIELDS_OF(ScenarioBegin::Ack, stageReward, stone, season, offs, luckyCoin);
FIELDS_OF(ScenarioEnd::Req, reborn, stageNo, bClear, bDance, goldSync);
FIELDS_OF(ScenarioEnd::Ack, boxID, isOpen, candy, rewardList, luckyCoin);
FIELDS_OF(HelperDanceReward::Req, golds, asset, count);
FIELDS_OF(HelperDanceReward::Ack, daily, remain);
FIELDS_OF(MapIn::Req, mapID, joins, isUseFood);
FIELDS_OF(MapIn::Ack, mapTicket, map, stageNo, rewards, stageReward, remainDragonFood);
FIELDS_OF(PlanetFuelBuy::Ack, ticket, remain, serverTime, maximumBuyLimit);

namespace {

// Kept apart so that clears on planets do not use up the story's count.
struct EndReportCounters {
    EndReportCounter story;
    EndReportCounter planets;
};

}  // namespace

bool EndReportCounter::ShouldReport(bool won, bool dance, const Ref<StageReward>& stageReward, int delay) {
    if (!won && !dance) return false;
    const bool hasReward = stageReward && (stageReward->BoxID() >= 1 || stageReward->MimicCandy() > 0);
    // Only a plain clear reaches the decrement. With a delay of 3 and a count of 0, the first
    // clear is reported, the next two are skipped and the fourth is reported.
    if (!dance && !hasReward && --count > 0) return false;
    // A report for a dance or a reward restarts the wait as well.
    count = delay;
    return true;
}

EndReportCounter& ScenarioEnd::Counter() {
    return Service<EndReportCounters>().story;
}

EndReportCounter& MapEnd::Counter() {
    return Service<EndReportCounters>().planets;
}

}  // namespace App::Net
