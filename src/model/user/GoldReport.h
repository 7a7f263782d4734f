#pragma once

#include "net/operations/AssetApplyGold.h"

// The report of the gold earned and spent since the last one. What got no answer goes into the next, also when that
// waits already: levels are never told ahead of the gold that paid for them.
namespace App::Data::GoldReport {

using Req = Net::AssetApplyGold::Req;

// All that has gathered, or none when that is nothing.
Ref<Req> Take();
// By itself; none is fine. A refusal loads the account anew.
void Send(const Ref<Req>& report);
// Of a report that travelled in another request: nobody knows whether it arrived. The server leaves out levels that it
// has heard of.
void PutBack(const Ref<Req>& report);

}  // namespace App::Data::GoldReport
