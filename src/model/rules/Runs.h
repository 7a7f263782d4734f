#pragma once

#include "net/operations/Characters.h"
#include "net/operations/Sleeping.h"
#include "net/operations/Stages.h"

namespace App::Data {

class PC;

// A run on that map has begun; the next stage scene plays it. 1 is the story map.
void Take(const Net::MapIn::Ack& ack, int mapId);
// The party goes to bed.
void Take(const Net::SleepBegin::Ack& ack);
// The party is awake: what the night has brought, and the map on which play goes on.
void Take(const Net::SleepEnd::Ack& ack);
// What doubling has added to an offline reward.
void Take(const Net::DoubleOffReward::Ack& ack);
// The stages that doubling adds to where the party stands by now.
int StagesToDouble();
// What the helper's dance has paid.
void Take(const Net::HelperDanceReward::Ack& ack);
// The character has carried the party over several stages.
void Take(const Net::PcSkillUse::Ack& ack, PC& character);

}  // namespace App::Data
