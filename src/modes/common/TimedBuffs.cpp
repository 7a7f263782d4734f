/*
 * Keeps the server's view of the running shop buffs close to the game's. Told remembers the
 * seconds last reported for the account, Untold measures how far they have drifted, and
 * TellTimedBuffs sends a report once that is enough. Taking the times empties the items' counters,
 * so a refused report hands them back through GiveBack.
 */
#include "modes/common/TimedBuffs.h"

#include <cmath>
#include <map>

#include "engine/base/Service.h"
#include "model/rules/GameStats.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "tables/Tables.h"
#include "tables/rows/CShop.h"

namespace App::Game {
namespace {

// What the server knows.
struct Told {
    Ref<Net::Account> account;
    std::map<int, float> left;  // seconds, by shop item
    Net::Gate telling;
};

std::map<int, float> SecondsLeft() {
    std::map<int, float> left;
    for (const Ref<Net::Shop>& item : RunningItems()) left[item->Index()] = item->TTL();
    return left;
}

// An account that was loaded just now is as the server has it.
Told& ToldOf(const Ref<Net::Account>& account) {
    Told& told = Service<Told>();
    if (std::exchange(told.account, account) != account) told.left = SecondsLeft();
    return told;
}

// The largest drift of a single item, not the sum. Told 100 and now 70 gives 30; a new item with
// 600 left gives 600; one told at 20 that no longer runs gives 20.
float Untold(const Told& told) {
    std::map<int, float> changes = SecondsLeft();
    for (const auto& [idx, seconds] : told.left) changes[idx] -= seconds;
    float most = 0;
    for (const auto& [idx, change] : changes) most = std::max(most, std::abs(change));
    return most;
}

}  // namespace

std::vector<Ref<Net::Shop>> RunningItems() {
    std::vector<Ref<Net::Shop>> running;
    for (const auto& [idx, item] : Global::Data::User().Shops()) {
        const auto row = Table::Reader().Shop.Find(item->Index());
        // An item whose effect is over still counts while it cools down.
        if (row && row.Lifetime() != 0 && (item->TTL() > 0 || item->CoolTime() > 0)) running.push_back(item);
    }
    return running;
}

BuffReport TakeTimedBuffs() {
    const BuffReport buffs = TimedBuffs<Net::ScenarioBegin::Req::BuffTime>();
    for (const Ref<Net::Shop>& item : RunningItems()) item->time = 0;
    ToldOf(Global::Data::User().data).left = SecondsLeft();
    return buffs;
}

void GiveBack(const BuffReport& untold) {
    // Added and not set, so that time counted since the report was taken is kept.
    for (const auto& [idx, buff] : untold)
        if (const Ref<Net::Shop> item = Global::Data::User().Shops().GetOr(idx)) item->time += buff->time;
}

void TellTimedBuffs(float untold) {
    const Data::User& user = Global::Data::User();
    if (!user.IsLoaded()) return;
    const Told& told = ToldOf(user.data);
    // Asked before the times are taken, since taking them empties the counters. With a threshold
    // of 30, a drift of 29 waits and one of 30 is told.
    if (!told.telling.IsOpen() || Untold(told) < untold) return;

    const auto report = Make<Net::ScenarioBegin::Req>();
    report->playTime = Net::ScenarioBegin::Req::ASIDE;
    report->buffs = TakeTimedBuffs();
    Ask<Net::ScenarioBegin>(report, nullptr, [report](const std::string&) { GiveBack(report->buffs); },
                            {.batched = true, .reads = true, .gate = &told.telling});
}

void TellTimedBuffsOffTheRoad() {
    constexpr float MOST_UNTOLD = 30;
    if (!GameStats::IsStageMode()) TellTimedBuffs(MOST_UNTOLD);
}

}  // namespace App::Game
