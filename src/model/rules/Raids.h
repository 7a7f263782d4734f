#pragma once

#include "net/connection/Ask.h"
#include "net/operations/Raids.h"

namespace TBL::Data {
struct CGuild_Raid;
}

// The guild's raid: its rules, and what a fight in it changes in the account.
namespace App::Data {

// The values of RaidBoss::state. Others mean that there is no raid.
enum class RAID_STATE { RUNNING = 1, CALLED_OFF = 2, ENDED = 3 };

inline constexpr const char* RAID_CLOSED = "__raid_closed";  // the guild has never opened one

inline bool IsRunning(const Net::RaidBoss* raid) {
    return raid && raid->state == static_cast<int>(RAID_STATE::RUNNING);
}

// The gate is closed for today: nobody fights or opens a raid any more.
bool IsGateClosed();

// What the player can do about the guild's raid now.
bool MayFightInRaid();
bool MayOpenRaid();
inline bool IsRaidDue() {
    return MayFightInRaid() || MayOpenRaid();
}

// "Tier 3"; the last of them are "Nightmare 1" and on.
std::string RaidTierName(int grade);

// The health of a boss whom nobody has fought yet.
BigInteger FullHp(const TBL::Data::CGuild_Raid& boss);
// The boss's health that is left in that raid; none when it does not know him.
std::optional<BigInteger> HpLeft(const Net::RaidBoss& raid, const TBL::Data::CGuild_Raid& boss);

// Up to this grade a guild may open a raid.
inline int HighestGrade(const Net::RaidBossInfoAck* info) {
    return (info ? info->maxLv : 0) + 1;
}

void Take(const Net::RaidBossEnd::Ack& ack);

// Tells the guild how a fight ended, and is sure to (UntoldFights).
void ReportFight(const Ref<Net::RaidBossEnd::Req>& report, std::function<void(const Net::RaidBossEnd::Ack&)> taken,
                 Net::OnRefused refused, const Net::AskOptions& options = {});

}  // namespace App::Data
