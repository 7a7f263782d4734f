#include <gmock/gmock.h>
#include "core/settings/CInfo.h"
#include "model/rules/StartDashSteps.h"
#include "model/user/Links.h"
#include "model/user/Notifier.h"
#include "net/connection/RunningEvents.h"
#include "net/operations/Mail.h"
#include "tables/Tables.h"
#include "tables/rows/CAchievement.h"
#include "tables/rows/CEvent.h"
#include "tables/rows/CTutorial.h"
#include "tables/texts/UIText.h"
#include "tests/support/UserTest.h"

namespace {

using namespace App;
using testing::ElementsAre;
using testing::IsEmpty;

// Keeps the pushes planned at present as text and seconds from now; unregistering empties the
// list, so it shows the latest plan and no history.
struct Phone : Data::DeviceLink {
    void RegisterLocalPush(const std::string&, const std::string& text, int seconds) override {
        due.emplace_back(text, seconds);
    }
    void UnregisterLocalPushAll() override { due.clear(); }
    std::vector<std::pair<std::string, int>> due;
};

auto Notice(const char* number, int seconds) {
    return std::pair(Util::UIText(std::string("Push_Message_") + number), seconds);
}

class NoticeTest : public UserTest {
protected:
    NoticeTest() {
        user.Option()->SetPush(1);
        Global::Info().IsGamePush = true;
    }
    auto ScheduledAt(int hour, int minute = 0) {
        // START counts as noon, so hour 13 is an hour after it, and hours from 24 on belong to the
        // next day.
        Global::Utils().SetServerTime(START + (hour - 12) * 3600 + minute * 60);
        user.RegisterNotification();
        return phone.due;
    }
    Ref<Net::EventItem> Announce(int category, int64_t begin) {
        // The number of events so far serves as the key, which puts the new one behind those
        // already there.
        const auto event = Global::Events()->Set(Global::Events()->Size(), Make<Net::EventItem>());
        event->category = category;
        event->begin = begin;
        event->end = begin + 3600;
        event->notify = "Push_Message_005";
        return event;
    }

    Phone& phone = Data::DeviceLink::Use<Phone>();
    Data::Notifier& dots = Global::Notifier();
};

TEST_F(NoticeTest, EachMinuteReplacesTheSet) {
    Global::Info().MaxEnableLv = 181;
    Announce(1, START + 3600 + 120);
    // The event begins at 13:02, a minute from now, hence the 60 seconds. At 13:02 it has begun,
    // and its push is no longer planned.
    EXPECT_THAT(ScheduledAt(13, 1),
                ElementsAre(Notice("003", 7200), Notice("006", 5400), Notice("001", 10800), Notice("005", 60)));
    user.SetStage(171);
    // At stage 171 of 181, push 006 is gone and 001 comes after ten minutes instead of three
    // hours.
    EXPECT_THAT(ScheduledAt(13, 2), ElementsAre(Notice("003", 7200), Notice("001", 600)));
    user.Sleep()->state = 1;
    EXPECT_THAT(ScheduledAt(13, 3), IsEmpty());
}

// With an hour of today's left, seven follow after midnight.
TEST_F(NoticeTest, ANightIsOverOnceAllOfItHasCounted) {
    user.Sleep()->state = 1;
    user.Sleep()->begin = START + 10 * 3600;
    // In minutes: seven hours of the day's eight are used. From 22:00 one more counts until 23:00,
    // then nothing until midnight, and the seven after it end at 07:00, nine hours after 22:00. At
    // 06:30 the same end is 1800 seconds away.
    user.Sleep()->useTime = 420;
    EXPECT_THAT(ScheduledAt(22), ElementsAre(Notice("005", 9 * 3600)));
    EXPECT_THAT(ScheduledAt(24 + 6, 30), ElementsAre(Notice("005", 1800)));
}

TEST_F(NoticeTest, NoneComesAtNightWithoutConsentInKorea) {
    user.data->countryCode = "KR";
    EXPECT_THAT(ScheduledAt(7, 59), IsEmpty());
    EXPECT_THAT(ScheduledAt(8), ElementsAre(Notice("003", 7200)));
    // Push 003 comes two hours after the planning, here at 21:01, so the evening's limit applies
    // to the time it would arrive. In the morning, planning at 07:59 gives none although it would
    // arrive at 09:59.
    EXPECT_THAT(ScheduledAt(19, 1), IsEmpty());
    EXPECT_THAT(ScheduledAt(22, 30), IsEmpty());
    Global::Info().IsNightPush = true;
    EXPECT_THAT(ScheduledAt(22, 31), ElementsAre(Notice("003", 7200)));
    Global::Info().IsNightPush = false;
    // Emptied by hand, so that the entry of 22:31 cannot pass for the result of the next check.
    phone.due.clear();
    user.data->countryCode = "US";
    EXPECT_THAT(ScheduledAt(22, 32), ElementsAre(Notice("003", 7200)));
}

TEST_F(NoticeTest, AnAchievementShowsUntilItIsClaimedAndUnknownOnesAreSkipped) {
    const auto row = Table::Reader().Achievement.ValueAt(0);
    // The first number is in no table; it stays in the list during all the checks, so each of them
    // also has to get past it.
    for (const int idx : {987654, row.ID()}) user.Achievements().Set(idx, Make<Net::Achievement>())->idx = idx;
    EXPECT_FALSE(dots.AchiNotify());
    // The value reaches the first level while none is claimed yet; with the level at its maximum
    // nothing is left to claim.
    user.Achievements()[row.ID()]->value = row.AchLevel(0);
    EXPECT_TRUE(dots.AchiNotify());
    user.Achievements()[row.ID()]->level = row.MaxLevel();
    EXPECT_FALSE(dots.AchiNotify());
    EXPECT_FALSE(dots.CheckTutorialComplete(987654));
}

TEST_F(NoticeTest, TutorialsShowUntilRewardedAndThenEarnSeals) {
    user.SetStage(1000);
    user.Reborn()->count = 100;
    // Takes the present count as already seen, so that the profile dot shows for the seals earned
    // below and not for older ones.
    Global::Info().SetProfileCount(dots.getCheckUserProfileCount());
    EXPECT_EQ(std::tuple(dots.TutoNotify(), dots.ProfileNotify()), std::tuple(true, false));
    for (const int id : Table::Reader().Tutorial.Keys()) user.Tutorial().push_back(id);
    EXPECT_EQ(std::tuple(dots.TutoNotify(), dots.ProfileNotify()), std::tuple(false, true));
}

TEST_F(NoticeTest, AStartDashStepCountsFromTheNextReturn) {
    user.SetStage(1000);
    user.SetAccountState(Enum::ACCOUNT_STATE::NEW_USER);
    EXPECT_FALSE(dots.StartDashNotify());
    // Asked twice without a return in between: the first question may note the step, but must not
    // make it due for the second.
    EXPECT_FALSE(dots.StartDashNotify());
    ++user.Reborn()->count;
    EXPECT_TRUE(dots.StartDashNotify());
    user.StartDash().Set(1, Make<Net::StartDash>())->step = 100;
    EXPECT_FALSE(dots.StartDashNotify());
}

TEST_F(NoticeTest, StartDashStepsAreNotedAlsoWhileAnEarlierOneIsDue) {
    using enum Data::StartDashSteps::State;
    const auto states = [] {
        std::vector<Data::StartDashSteps::State> all;
        for (const auto& step : Data::StartDashSteps::Of(1)) all.push_back(step.state);
        // Cut to three, as ElementsAre also compares the number of entries.
        all.resize(3);  // the goals are 60, 200 and 250
        return all;
    };
    user.SetStage(100);
    EXPECT_THAT(states(), ElementsAre(REACHED, AHEAD, AHEAD));
    ++user.Reborn()->count;
    EXPECT_TRUE(dots.StartDashNotify());
    user.SetStage(220);
    // Asked for its effect too: the goal of 200 is passed at stage 220 and must be noted before
    // the next return, although the step of 60 is still due and gives the answer.
    EXPECT_TRUE(dots.StartDashNotify());
    ++user.Reborn()->count;
    EXPECT_THAT(states(), ElementsAre(DUE, ACHIEVED, AHEAD));
    user.StartDash().Set(1, Make<Net::StartDash>())->step = 1;
    // The second step was ACHIEVED as long as the first was not fetched; fetching that one makes
    // it DUE without another return.
    EXPECT_THAT(states(), ElementsAre(FETCHED, DUE, AHEAD));
}

// The account comes from another phone: all goals up to its best stage lie behind the last return, or when this run is
// the best, those that the last one came to.
TEST_F(NoticeTest, StartDashStepsOfEarlierRunsAreDueOnANewPhone) {
    using enum Data::StartDashSteps::State;
    user.SetStage(220);
    ++user.Reborn()->count;
    // In the first pair the best stage, 69, is below the present 220, so it belongs to an earlier
    // run and covers the goal of 60. In the second this run is the best, and the last one's 62
    // covers it.
    for (const auto& [nowMax, lastStage] : {std::pair(69, 0), {219, 62}}) {
        user.data->nowMax = nowMax;
        user.Reborn()->lastStage = lastStage;
        // Wipes what the round before noted for this step, so that each pair is judged from the
        // account alone.
        Data::Notifier::SetStartDashRebornCount(Data::StartDashSteps::Of(1).front().row.ID(), -1);
        EXPECT_TRUE(dots.StartDashNotify());
        EXPECT_EQ(Data::StartDashSteps::Of(1).front().state, DUE);
    }
}

TEST_F(NoticeTest, DailyQuestsShowWhenDoneAndNotYetTaken) {
    EXPECT_EQ(std::tuple(dots.DailyQuestNotify(), dots.IsDailyQuestAllClear()), std::tuple(false, false));
    for (const auto& [idx, quest] : user.DailyQuest()) quest->value1 = 1'000'000;
    EXPECT_TRUE(dots.DailyQuestNotify());
    // State 0 marks a quest as taken: the dot goes out, and the day counts as cleared.
    for (const auto& [idx, quest] : user.DailyQuest()) quest->state = 0;
    EXPECT_EQ(std::tuple(dots.DailyQuestNotify(), dots.IsDailyQuestAllClear()), std::tuple(false, true));
}

TEST_F(NoticeTest, TheEventShopShowsWhatCanBePaid) {
    // Tries the table's events one by one until one opens the event shop, so the test does not
    // depend on a fixed id. It begins a minute before START to be already running.
    for (const auto [id, row] : Table::Reader().Event) {
        Global::Events()->Clear();
        Announce(3, START - 60)->value = id;
        if (!Global::Events()->GetStoreEvent(Enum::SHOP_EVENT::EVENT_SHOP_OPEN).empty()) break;
    }
    // The answer is turned round: true means that there is nothing to show, be it for lack of
    // coins or of an event.
    EXPECT_TRUE(dots.NoEventShopNotify());
    for (int coin = 51; coin <= 61; ++coin) user.Assets()[coin]->SetCost("100000");
    EXPECT_FALSE(dots.NoEventShopNotify());
    Global::Events()->Clear();
    EXPECT_TRUE(dots.NoEventShopNotify());
}

TEST_F(NoticeTest, MailsAreSortedByCategory) {
    user.SetInBox(NJson::Decode<Net::InBoxList::Ack>(
        R"({"iList": [{"category": 15}, {"category": 17}, {"category": 3}, {"category": 16}]})"));
    // The sizes add up to the four mails sent, so none is dropped or filed twice.
    EXPECT_EQ(std::tuple(user.IngiftList.size(), user.InboxNoticeList.size(), user.InboxList.size()),
              std::tuple(2u, 1u, 1u));
}

}  // namespace
