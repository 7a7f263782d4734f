#include "practice/account/Attendance.h"

#include "model/rules/EventGifts.h"
#include "practice/account/AdRolls.h"
#include "practice/account/Mailbox.h"
#include "tables/Tables.h"
#include "tables/lookups/AttendEventMap.h"

namespace Practice {

FIELDS_OF(Attendance, day, today, reached, untaken, paidDraws, hasTakenGift, giftsLeft, isNewStill);

namespace {

constexpr int64_t LONG_AWAY = 14 * LocalTime::secondsPerDay;
constexpr int EVERYBODY = 1;  // the group of the table CapsuleAttend

int GroupOf(ACCOUNT_STATE state) {
    if (state == ACCOUNT_STATE::NEW_USER) return Table::ConstInt("NewUserRewardGroupId");
    if (state == ACCOUNT_STATE::RETURN_USER) return Table::ConstInt("ReturnUserRewardGroupId");
    return EVERYBODY;
}

// The last day of the welcome is written yymmdd.
bool IsWelcomeOver() {
    return Today() > 20'000'000 + Table::ConstInt("UserStateEvent_DueDate");
}

int DrawSymbol(const TBL::Data::CCapsuleAttend& row, Dice& dice) {
    int roll = dice.Below(0, 10'000);
    for (int i = 0; i < row.RewardRateLength(); ++i)
        if ((roll -= row.RewardRate(i)) < 0) return i + 1;
    return 1;
}

}  // namespace

void Attendance::Arrive(Player& player, int64_t silence) {
    Attendance& page = player.notes.Page<Attendance>();
    const ACCOUNT_STATE& state = player.account->accountState;
    if (silence >= LONG_AWAY) {
        page.EndDay(player);
        page.isNewStill |= state == ACCOUNT_STATE::NEW_USER;
        page.Enter(player, ACCOUNT_STATE::RETURN_USER);
        page.reached.Remove(GroupOf(state));
        page.hasTakenGift = false;
    }
    if (page.day != Today() || page.today->group != GroupOf(state)) page.BeginDay(player);
}

void Attendance::Enter(Player& player, ACCOUNT_STATE state) {
    ACCOUNT_STATE& current = player.account->accountState;
    if (current != ACCOUNT_STATE::NORMAL && !hasTakenGift) giftsLeft.push_back(current);
    current = state;
}

ACCOUNT_STATE Attendance::WaitingGift(Player& player) {
    const Attendance& page = player.notes.Page<Attendance>();
    const ACCOUNT_STATE state = player.account->accountState;
    if (state != ACCOUNT_STATE::NORMAL && !page.hasTakenGift) return state;
    return page.giftsLeft.empty() ? ACCOUNT_STATE::NORMAL : page.giftsLeft.back();
}

ACCOUNT_STATE Attendance::TakeGift(Player& player) {
    Attendance& page = player.notes.Page<Attendance>();
    const ACCOUNT_STATE gift = WaitingGift(player);
    if (player.account->accountState != ACCOUNT_STATE::NORMAL && !page.hasTakenGift)
        page.hasTakenGift = true;
    else if (!page.giftsLeft.empty())
        page.giftsLeft.pop_back();
    return gift;
}

void Attendance::EndWelcome(Player& player) {
    const bool goesOn = std::exchange(isNewStill, false) && !IsWelcomeOver();
    Enter(player, goesOn ? ACCOUNT_STATE::NEW_USER : ACCOUNT_STATE::NORMAL);
    if (goesOn) hasTakenGift = true;  // or it is among those left
}

// A day that was missed waits, with its draw. After the last one the welcome is over, and everybody's days begin again.
void Attendance::EndDay(Player& player) {
    if (std::exchange(day, 0) == 0) return;
    if (!today->isReward) return void(untaken.Set(today->group, today));
    const bool isLast = !Table::GenData().AttendEvent.GetList(today->group, today->dayNum + 1);
    reached.Set(today->group, isLast ? 1 : today->dayNum + 1);
    if (isLast && today->group == GroupOf(player.account->accountState)) EndWelcome(player);
    untaken.Remove(today->group);
    paidDraws.Remove(today->group);
}

void Attendance::BeginDay(Player& player) {
    const ACCOUNT_STATE& state = player.account->accountState;
    EndDay(player);
    if (IsWelcomeOver()) EndWelcome(player);
    for (const auto& [id, waiting] : untaken)
        if (std::exchange(waiting->reset, 0) > 0) paidDraws.Set(id, 1);

    day = Today();
    const int group = GroupOf(state), number = reached.GetOr(group, 1);
    today = untaken.GetOr(group);
    SendPaidDraws(player);
    if (!today || today->dayNum != number) {
        today = Make<EventJoin::Attend>();
        today->group = group;
        today->dayNum = number;
        today->rewards = Draw(player, *today);
    }
    AdRolls::Refill(*player.account, App::Data::ATTEND_AD_ROLLS, Table::ConstInt("LuckyMan_ADRoll_Count"));
}

// Of days that never come again, as their welcome is over or begins anew.
void Attendance::SendPaidDraws(Player& player) {
    const int group = GroupOf(player.account->accountState);
    for (const auto& [id, waiting] : StringMap(untaken)) {
        const bool isPaused = id == EVERYBODY || (isNewStill && id == GroupOf(ACCOUNT_STATE::NEW_USER));
        const bool comesAgain = id == group ? waiting->dayNum == reached.GetOr(group, 1) : isPaused;
        if (comesAgain) continue;
        if (paidDraws.GetOr(id) > 0)
            player.notes.Page<Mailbox>().Send("UI_DRAW_MAIL", "UI_DRAW_MAIL_DESC", PresentsOf(*waiting));
        untaken.Remove(id);
        paidDraws.Remove(id);
    }
}

// A reel's number says how often its present comes.
RewardList Attendance::PresentsOf(const EventJoin::Attend& day) {
    RewardList presents;
    if (const auto* rows = Table::GenData().AttendEvent.GetList(day.group, day.dayNum))
        for (size_t i = 0; i < rows->size(); ++i)
            presents.push_back(Make<RewardItem>(rows->at(i).EventType(), rows->at(i).RewardCount() * day.rewards.at(i),
                                                rows->at(i).ClassType()));
    return presents;
}

std::vector<int> Attendance::Draw(Player& player, const EventJoin::Attend& day) {
    std::vector<int> symbols;
    if (const auto* rows = Table::GenData().AttendEvent.GetList(day.group, day.dayNum))
        for (const auto& row : *rows) symbols.push_back(DrawSymbol(row, player.dice));
    return symbols;
}

}  // namespace Practice
