#pragma once

#include "engine/base/Numbers.h"
#include "net/operations/Stages.h"
#include "net/records/Shop.h"

// The timed buffs: shop items that are used up while the game runs. The server learns from the client what is left.
namespace App::Game {

using BuffReport = Net::StringMap<Ref<Net::ScenarioBegin::Req::BuffTime>>;

// Also those that wait for the road.
std::vector<Ref<Net::Shop>> RunningItems();

// As a begin request tells them: by shop item, each with the seconds it was used.
template <class BuffTime>
Net::StringMap<Ref<BuffTime>> TimedBuffs() {
    Net::StringMap<Ref<BuffTime>> buffs;
    for (const Ref<Net::Shop>& item : RunningItems()) {
        const auto buff = Make<BuffTime>();
        buff->ttl = ToInt(item->TTL());
        buff->coolTime = ToInt(item->CoolTime());
        buff->time = item->time;
        buffs.Add(item->Index(), buff);
    }
    return buffs;
}

// For a report that the server counts: the seconds are taken out, so that no two tell them. One that fails gives them
// back.
BuffReport TakeTimedBuffs();
void GiveBack(const BuffReport& untold);

// A begin report without a stage tells of them alone, if the server lacks as many seconds. On the road the others tell
// in passing, so this is for the player's leaving, and each while for all other places.
void TellTimedBuffs(float untold = 1);
void TellTimedBuffsOffTheRoad();

}  // namespace App::Game
