#pragma once

#include "net/operations/Caves.h"
#include "net/operations/MineDefence.h"

// What the replies about the state of the special places change in the account.
namespace App::Data {

void Take(const Net::MineWaveGet::Ack& ack);
void Take(const Net::CaveGetData::Ack& ack);

}  // namespace App::Data
