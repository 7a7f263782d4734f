#pragma once

#include "net/operations/AccountState.h"
#include "net/operations/Events.h"

// What the events give, and what this device remembers of them.
namespace App::Data {

void Take(const Net::EventJoin::Ack& ack);
void Take(const Net::AttendJoin::Ack& ack);
void Take(const Net::AttendReset::Ack& ack);
void Take(const Net::GetRewardForAccountState::Ack& ack);
void Take(const Net::FacebookPost::Ack& ack);  // always diamonds
void Take(const Net::StartDashSet::Ack& ack, int mapId);
void Take(const Net::UseLuckyCoin::Ack& ack);  // what it cost; the boost is not the player's yet
void Take(const Net::ConfirmLuckyCoin::Ack& ack);

// What the next draw costs in diamonds, after so many draws that day.
int PriceOfPresents(int draws);

// The daily draws for a video: the key of their allowance in User().AdLimitCount().
inline constexpr int ATTEND_AD_ROLLS = 101;

// The player has seen that today's presents were taken, so the side menu need not point to them until tomorrow.
void NoteAttended();
bool HasAttendedToday();

// The count that everybody shares while a DAILY_COUNT event runs; it grows with each full day.
int DailyCount(const Net::EventItem& event);

}  // namespace App::Data
