#pragma once

#include "net/operations/Events.h"
#include "practice/account/Player.h"

// What the running events do to an account. Presents come by mail.
namespace Practice::Festivals {

// Before every request: a new fair counts its purchases anew, and the lanterns bring what they have reached.
void Arrive(Player& player);

// Adds the fair's tags to what lies in such boxes.
void AddTags(Player& player, int boxId, int count, RewardList& things);

// A purchase for real money counts for the payment events that run.
void CountPayment(Player& player, int price);
// The player's part in those.
std::vector<Ref<EventJoin::Item>> Payments(Player& player);

}  // namespace Practice::Festivals
