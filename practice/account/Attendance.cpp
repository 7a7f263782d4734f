/*
 * Keeps an account's attendance record and turns it over when the date or the account's reward
 * group changes. Arrive makes that check and hands over to BeginDay, which settles the old record,
 * moves the number in reached on, and draws symbols for a new record. PresentsOf later multiplies
 * the table's counts by those symbols, so a record must have been drawn before its presents can be
 * worked out.
 */
#include "practice/account/Attendance.h"

#include "model/rules/EventGifts.h"
#include "practice/account/AdRolls.h"
#include "practice/account/Mailbox.h"
#include "tables/Tables.h"
#include "tables/lookups/AttendEventMap.h"

namespace Practice {

FIELDS_OF(Attendance, day, today, reached, hasTakenGift);

namespace {

constexpr int64_t LONG_AWAY = 14 * LocalTime::secondsPerDay;
constexpr int EVERYBODY = 1;  // the group of the table CapsuleAttend

// The group is the key both for the rows of AttendEvent and for reached. States other than these
// two share group 1.
int GroupOf(ACCOUNT_STATE state) {
    if (state == ACCOUNT_STATE::NEW_USER) return Table::ConstInt("NewUserRewardGroupId");
    if (state == ACCOUNT_STATE::RETURN_USER) return Table::ConstInt("ReturnUserRewardGroupId");
    return EVERYBODY;
}

// The last day of the welcome is written yymmdd.
bool IsWelcomeOver() {
    // 251231 becomes 20251231. The comparison is strict, so the last day itself still belongs to
    // the welcome.
    return Today() > 20'000'000 + Table::ConstInt("UserStateEvent_DueDate");
}

// Takes the rates off the roll until it falls below zero. With rates 5000, 3000 and 2000, a roll
// of 6000 leaves 1000, then -2000, which gives symbol 2.
int DrawSymbol(const TBL::Data::CCapsuleAttend& row, Dice& dice) {
    int roll = dice.Below(0, 10'000);
    for (int i = 0; i < row.RewardRateLength(); ++i)
        if ((roll -= row.RewardRate(i)) < 0) return i + 1;
    // Reached when the rates add up to less than 10,000 and the roll lies beyond them.
    return 1;
}

}  // namespace

// The group is compared too, so a change of accountState on the same day also begins a new record.
void Attendance::Arrive(Player& player, int64_t silence) {
    Attendance& page = player.notes.Page<Attendance>();
    if (page.day != Today() || page.today->group != GroupOf(player.account->accountState))
        page.BeginDay(player, silence >= LONG_AWAY);
}

// A day that was missed waits, with its draw; one that was paid for comes by mail. After the last one the welcome is
// over, and everybody's days begin again.
void Attendance::BeginDay(Player& player, bool isBack) {
    // A reference, so the assignments below change the account itself.
    ACCOUNT_STATE& state = player.account->accountState;
    // The exchange marks the day as collected and yields the old mark, so the mail goes out once
    // and the next block moves on to the following day. With reset at 0 the mark stays untouched.
    if (today->reset > 0 && !std::exchange(today->isReward, 1))
        player.notes.Page<Mailbox>().Send("UI_DRAW_MAIL", "UI_DRAW_MAIL_DESC", PresentsOf(*today));
    if (today->isReward) {
        // No rows for the next number means that this was the last: after day 7 of 7, reached goes
        // back to 1.
        const bool isLast = !Table::GenData().AttendEvent.GetList(today->group, today->dayNum + 1);
        reached.Set(today->group, isLast ? 1 : today->dayNum + 1);
        if (isLast && today->group == GroupOf(state)) state = ACCOUNT_STATE::NORMAL;
    }
    // Comes after the settling above, which could otherwise write a number for the return group
    // again after its removal.
    if (isBack) {
        state = ACCOUNT_STATE::RETURN_USER;
        reached.Remove(GroupOf(state));
        hasTakenGift = false;
    }
    // Comes after the greeting, so a player who returns too late gets the ordinary days.
    if (IsWelcomeOver()) state = ACCOUNT_STATE::NORMAL;

    AdRolls::Refill(*player.account, App::Data::ATTEND_AD_ROLLS, Table::ConstInt("LuckyMan_ADRoll_Count"));
    const int group = GroupOf(state), number = reached.GetOr(group, 1);
    day = Today();
    // An uncollected day keeps its record, so waiting does not change its draw.
    if (!today->isReward && today->group == group && today->dayNum == number) return;
    today = Make<EventJoin::Attend>();
    today->group = group;
    today->dayNum = number;
    // Draw reads group and dayNum from the record, so both must be set first.
    today->rewards = Draw(player, *today);
}

// Gives one symbol for each row, in the order of the table; PresentsOf pairs them by that index.
std::vector<int> Attendance::Draw(Player& player, const EventJoin::Attend& day) {
    std::vector<int> symbols;
    if (const auto* rows = Table::GenData().AttendEvent.GetList(day.group, day.dayNum))
        for (const auto& row : *rows) symbols.push_back(DrawSymbol(row, player.dice));
    return symbols;
}

// A row with a count of 100 and symbol 3 gives 300. If the record has fewer symbols than the table
// has rows, at() throws.
RewardList Attendance::PresentsOf(const EventJoin::Attend& day) {
    RewardList presents;
    if (const auto* rows = Table::GenData().AttendEvent.GetList(day.group, day.dayNum))
        for (size_t i = 0; i < rows->size(); ++i)
            presents.push_back(Make<RewardItem>(rows->at(i).EventType(), rows->at(i).RewardCount() * day.rewards.at(i),
                                                rows->at(i).ClassType()));
    return presents;
}

}  // namespace Practice
