#pragma once

#include <functional>

#include "net/connection/Ask.h"
#include "net/operations/Kingdoms.h"

// What the replies about the capsule tower change in the account.
namespace App::Data {

// The daily rolls for a video: the key of their allowance in User().AdLimitCount().
inline constexpr int CAPSULE_AD_ROLLS = 100;

inline constexpr const char* TOWER_CLOSED = "__kingdom_closed";

// Play ends an hour before the season does.
inline constexpr int64_t CLOSED_SECONDS = 3600;

// The most heroes who may fight: the lobby and the field must both have a place for each.
int LargestTowerParty();

void Take(const Net::KingdomGet::Ack& ack);
void Take(const Net::KingdomReset::Ack& ack);
void Take(Net::KingdomBegin::Ack& ack);
void Take(const Net::KingdomClear::Ack& ack);
void Take(const Net::KingdomRetry::Ack& ack);

// Tells the server that the boss of User().CKBegin, or of an older fight, has fallen, and is sure to (UntoldFights).
// Until it has answered, nobody knows where the player stands.
void ReportWin(const Ref<Net::KingdomClear::Req>& report, std::function<void(const Net::KingdomClear::Ack&)> taken,
               Net::OnRefused refused, const Net::AskOptions& options = {});
bool HasUntoldWin();

}  // namespace App::Data
