/*
 * Writes server replies about events into the local user and works out a few event figures. The
 * Take overloads put balances onto the user's assets and pass reward lists through
 * Arms().ApplyRewardList; a reply field that is tested first may be absent, and then the old value
 * stays. NoteAttended and HasAttendedToday share one preference string, written as ticks and read
 * back by calendar day. PriceOfPresents and DailyCount change nothing and read tables.
 */
#include "model/rules/EventGifts.h"

#include "core/enums/CONTENT_PRICE_TYPE.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/system/Prefs.h"
#include "model/rules/ArmBox.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CContentPrice.h"
#include "tables/rows/CDailyCount.h"

namespace App::Data {

using Global::Data::User;

namespace {

constexpr int64_t TICKS_A_SECOND = 10'000'000;  // since the year 1

// The Uid in the key keeps apart the notes of several accounts on one device.
std::string AttendedKey() {
    return "AttendEventTTL" + User().Uid();
}

}  // namespace

void Take(const Net::EventJoin::Ack& ack) {
    User().SetAccountState(ack.accountState);
}

void Take(const Net::AttendJoin::Ack& ack) {
    Global::Box::Arms().ApplyRewardList(ack.rewards);
}

void Take(const Net::AttendReset::Ack& ack) {
    if (ack.remain) User().Assets()[ack.remain->idx]->SetCost(ack.remain->value);
    // The allowance is written only where the user already has an entry under this key; otherwise
    // the reply's count is dropped.
    if (ack.limitCount && User().AdLimitCount().Contains(ATTEND_AD_ROLLS))
        User().AdLimitCount().Add(ATTEND_AD_ROLLS, ack.limitCount);
}

void Take(const Net::GetRewardForAccountState::Ack& ack) {
    if (ack.karma) User().Assets()[Enum::ASSET::KARMA]->SetCost(ack.karma->value);
    if (ack.accumKarma) User().Assets()[Enum::ASSET::KARMA_ACCUM]->SetCost(ack.accumKarma->value);
    Global::Box::Arms().ApplyRewardList(ack.rewards);
}

void Take(const Net::FacebookPost::Ack& ack) {
    User().Assets()[Enum::ASSET::DIAMOND]->SetCost(ack.gain->value);
    User().SetFbPost(ack.post);
}

void Take(const Net::StartDashSet::Ack& ack, int mapId) {
    Global::Box::Arms().ApplyRewardList(ack.rewardList);
    Ref<Net::StartDash> fetched = User().StartDash().GetOr(mapId);
    // A map without progress gets a fresh record first. It is stored by reference, so the step
    // counted up below is also that of the stored record.
    if (!fetched) User().StartDash().Add(mapId, fetched = Make<Net::StartDash>());
    ++fetched->step;
}

void Take(const Net::UseLuckyCoin::Ack& ack) {
    User().Assets().ApplyRemain(ack.diamond);
}

void Take(const Net::ConfirmLuckyCoin::Ack& ack) {
    User().SetLuckyCoin(ack.luckyCoin);
}

int PriceOfPresents(int draws) {
    const auto row = Table::Reader().ContentPrice[static_cast<int>(Enum::CONTENT_PRICE_TYPE::ATTENDANCE_BOOK)];
    // With a price of 10, an increase of 5 and a maximum of 30, the draw after 3 others costs 25,
    // and after 5 others 30 instead of 35.
    return std::min(row.Price() + row.PriceInc() * draws, row.PriceMax());
}

void NoteAttended() {
    const int64_t ticks = (Global::Utils().ToLocalTime() - LocalTime()) * TICKS_A_SECOND;
    Prefs::SetString(AttendedKey(), std::to_string(ticks));
}

bool HasAttendedToday() {
    const auto ticks = TryParseInt64(Prefs::GetString(AttendedKey()));
    // A missing or unreadable note counts as not attended. Comparing dates, not elapsed time,
    // makes a note from 23:59 lapse two minutes later.
    return ticks && LocalTime().AddSeconds(*ticks / TICKS_A_SECOND).Date() == Global::Utils().ToLocalTime().Date();
}

int DailyCount(const Net::EventItem& event) {
    // Whole days since the event began, so the first 24 hours are day 0.
    const int64_t day = (Global::Utils().Secs() - event.begin) / LocalTime::secondsPerDay;
    // The first row whose last day is not yet over applies, which needs rows in ascending order.
    // With last days 3 and 7, day 4 takes the second row; day 8 finds none and gives 0.
    for (const auto [lastDay, row] : Table::Reader().DailyCount)
        if (lastDay >= day) return row.Accumulated();
    return 0;
}

}  // namespace App::Data
