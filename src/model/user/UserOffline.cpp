/*
 * Settles what was earned while the player was away and plans the notifications for the next
 * absence. ApplyOffReward puts the earnings into the wallet, the boxes and the stage, and
 * FollowOffReward then brings the running battle up to that stage. InitKarma takes over a unit and
 * the currencies from a karma reply. RegisterNotification replaces the notifications waiting on
 * the device with ones worked out from the sleep, the stage limit and the events.
 */
#include "core/enums/SLEEP_STATE.h"
#include "core/links/Panels.h"
#include "core/links/RunningBattle.h"
#include "core/settings/CInfo.h"
#include "engine/base/Numbers.h"
#include "model/rules/OfflinePace.h"
#include "model/rules/QuietHours.h"
#include "model/rules/SleepRules.h"
#include "model/units/PC.h"
#include "model/user/Links.h"
#include "model/user/OffRewards.h"
#include "model/user/User.h"
#include "model/user/Zone.h"
#include "net/connection/RunningEvents.h"
#include "net/operations/Characters.h"
#include "net/operations/PvPMatches.h"
#include "net/operations/Stages.h"
#include "tables/GenerateData.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"

namespace App::Data {
namespace {

using Enum::ASSET;

constexpr int KARMA_GIVEN_BACK = -1;  // in place of a grade
constexpr int FIRST_RETURN_REMINDER = 7200;
constexpr int FEWEST_STAGES_TO_NOTIFY = 6;
constexpr int SOONEST_EVENT = 60, LATEST_EVENT = 86400;

// A notification: the key of its text, and in how many seconds it is due.
using Reminders = std::vector<std::pair<std::string, int64_t>>;

void RemindOfStageLimit(User& user, Reminders& reminders) {
    const int stages = Global::Info().MaxEnableLv - user.Stage();
    if (stages < FEWEST_STAGES_TO_NOTIFY) return;
    const float stagesPerMinute = OfflinePace().StagesPerMinute();
    // A pace of zero would make the division below meaningless.
    if (stagesPerMinute <= 0) return;

    // With 120 stages left at 2 a minute this is 3600 seconds, so the main reminder is due in an
    // hour and the halfway one in 1800 seconds, if that is above the table's limit.
    const float seconds = stages / stagesPerMinute * 60;
    if (seconds / 2 > Table::Const("OFFLINE_HALF_PUSH_LIMIT"))
        reminders.emplace_back("Push_Message_006", ToInt(seconds / 2));
    reminders.emplace_back("Push_Message_001", ToInt(seconds));
}

// When the sleep is full, or today's allowance used up. What that leaves out of an evening follows in the morning.
int64_t SleptEnough(const Net::Sleep& sleep) {
    const int64_t lasting = Table::GenData().GoodSleepLifeTime, end = sleep.begin + lasting;
    const int64_t missing = lasting - Game::SleepSpan(sleep, end).secondsCounted;
    // A sleep that begins and ends on the same local date counts as a nap. If 1800 of 28800
    // seconds do not count, a nap's reminder comes 1800 seconds before `end`, and a night's comes
    // 1800 seconds after it.
    const bool isNap =
        Global::CUtils::IsEqualDate(Global::CUtils::ToLocalTime(sleep.begin), Global::CUtils::ToLocalTime(end));
    return isNap ? end - missing : end + missing;
}

Reminders RemindersOf(User& user, int64_t now) {
    Reminders reminders;
    if (user.Sleep() && user.Sleep()->state == Enum::SLEEP_STATE::ASLEEP) {
        const int64_t remaining = SleptEnough(*user.Sleep()) - now;
        // A sleep that is already full gets no reminder. While asleep, the return and stage
        // reminders are left out, but events are still added below.
        if (remaining > 0) reminders.emplace_back("Push_Message_005", remaining);
    } else {
        if (user.AllSumRebornCount() == 0) reminders.emplace_back("Push_Message_003", FIRST_RETURN_REMINDER);
        if (!user.IsBetweenRuns()) RemindOfStageLimit(user, reminders);
    }
    if (!Global::Events()) return reminders;
    for (const auto& [idx, event] : *Global::Events()) {
        // Negative once the event has begun, which the lower bound then filters out. Both bounds
        // are inclusive: 60 and 86400 seconds still pass.
        const int64_t wait = event->begin - now;
        const bool announced = (event->category == 1 || event->category == 2) && !event->notify.empty();
        if (announced && wait >= SOONEST_EVENT && wait <= LATEST_EVENT) reminders.emplace_back(event->notify, wait);
    }
    return reminders;
}

}  // namespace

void User::ApplyOffReward(const Net::CheckOffRewardAck& ack, bool bEvent) {
    if (!ack.rewards) return;
    Net::OffRewards& earned = Global::Data::OffRewards();
    // Replaces the previous earnings, so they do not pile up over several absences. A negative
    // stage is then raised to 0.
    earned = *ack.rewards;
    earned.stage = std::max(0, earned.stage);
    earned.stageNo = ack.stageNo;

    Guard("User.ApplyOffReward", [&] {
        assets[ASSET::GOLD]->Calculator(earned.gainGolds());
        for (const auto& [box, count] : earned.box) {
            // A total of 0 makes AddBoxInven add `count` to what is held.
            AddBoxInven(static_cast<int>(box), count, 0);
            if (auto* panels = dynamic_cast<AccountRelays*>(&Core::Panels::Inst()))
                panels->SetBattleBoxIcon(static_cast<int>(box), count);
        }
        // The stage can only rise here, so a reply that lags behind the player does not set them
        // back.
        if (Stage() < ack.stageNo) SetStage(ack.stageNo);
        if (ack.stageReward) ApplyStageReward(*ack.stageReward);
        for (const Ref<Net::Asset>& candy : ack.candyList) assets[candy->idx]->SetCost(candy->value);
    });
    if (bEvent) FollowOffReward();
}

void User::FollowOffReward() {
    Core::RunningBattle& battle = Core::RunningBattle::Inst();
    // With the battle at 40 and the player at 55, stage 55 is loaded and the duel opponent
    // dropped. OnOffReward is called either way.
    if (battle.StageNo() < Stage()) {
        pvpNext = nullptr;
        battle.LoadForce(Stage(), true);
    }
    battle.OnOffReward();
}

void User::InitKarma(int, const Ref<Net::KarmaInitAck>& ack) {
    // The server hears of levels bought with gold later than the player has them.
    const auto take = [](Net::Character& held, Net::Character& told) {
        // Written into the reply first, so the Set below brings the held level back along with the
        // reply's other values.
        told.level = held.level;
        held.Set(told);
    };
    if (ack->helper) {
        take(*data->helpers[ack->helper->idx], *ack->helper);
        InitHelper();
        ModifyStats();
        OnGradeUp(ack->helper->idx, KARMA_GIVEN_BACK);
    }
    if (ack->character) {
        // InitPC adds to pcMap but takes nothing out, so the entry is removed first and comes back
        // if the character still has a slot.
        pcMap.Remove(ack->character->idx);
        take(*data->characters[ack->character->idx], *ack->character);
        InitPC();
        OnGradeUp(ack->character->idx, KARMA_GIVEN_BACK);
    }
    assets[ASSET::KARMA]->SetCost(ack->karma->value);
    assets.ApplyRemain(ack->remain);
    assets[ASSET::BLUE_TRANSSEAL]->SetCost(ack->blueTransSeal->value);
    assets[ASSET::RED_TRANSSEAL]->SetCost(ack->redTransSeal->value);
}

void User::RegisterNotification(bool) {
    if (!IsLoaded() || Option()->Push() != 1 || !Global::Info().IsGamePush) return;
    const int64_t now = Global::Utils().Secs();
    const bool quietNights = Util::GetGlobalZoneID() == QUIET_ZONE && !Global::Info().IsNightPush;
    // Returns before the cancelling below, so notifications planned earlier stay as they are.
    if (quietNights && IsNight(now)) return;

    DeviceLink& device = DeviceLink::Inst();
    // Cancelled first, or repeated calls would stack up the same notifications.
    device.UnregisterLocalPushAll();
    for (const auto& [key, seconds] : RemindersOf(*this, now)) {
        // A reminder that would fall in the night is dropped, not put off until morning.
        if (quietNights && IsNight(now + seconds)) continue;
        device.RegisterLocalPush(Util::UIText("Push_Message_004", ""), Util::UIText(key, ""), ToInt(seconds));
    }
}

}  // namespace App::Data
