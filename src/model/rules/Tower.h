#pragma once

#include <functional>

#include "net/connection/Ask.h"
#include "net/operations/Kingdoms.h"

// What the replies about the capsule tower change in the account.
namespace App::Data {

// The daily rolls for a video: the key of their allowance in User().AdLimitCount().
inline constexpr int CAPSULE_AD_ROLLS = 100;

// Play ends an hour before the season does.
inline constexpr int64_t CLOSED_SECONDS = 3600;

// The fight has a place for each of them.
int LargestTowerParty();

void Take(const Net::KingdomGet::Ack& ack);
void Take(const Net::KingdomReset::Ack& ack);
void Take(const Net::KingdomBegin::Ack& ack);
void Take(const Net::KingdomClear::Ack& ack);
void Take(const Net::KingdomRetry::Ack& ack);

// Tells the server that the boss of the fight has fallen. A win that got no answer is kept, and told again before the
// lobby next asks how things stand.
void ReportWin(std::function<void(const Net::KingdomClear::Ack&)> taken, Net::OnRefused refused);
bool HasUntoldWin();

}  // namespace App::Data
