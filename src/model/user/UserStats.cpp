/*
 * Keeps the computed stats, the shop buffs and their timers in step with the user's data.
 * ApplyGameStats recalculates only while `bModified` is set, and its first success registers
 * RecheckStats, which looks for ended costumes every few seconds. ResetShopBuff rebuilds both the
 * buff totals and `shopTimeBuff`, the list that UpdateTime counts down; when a lifetime ends
 * there, UpdateTime calls for a new rebuild.
 */
#include "core/enums/SLEEP_STATE.h"
#include "core/log/AppLogger.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/scene/Loop.h"
#include "model/rules/Fevers.h"
#include "model/rules/GameStats.h"
#include "model/rules/ShopTime.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CBilling.h"
#include "tables/rows/CShop.h"

namespace App::Data {
namespace {

using Enum::SHOP_BUFF;

constexpr double STATS_CHECK_SECONDS = 3;

struct LastCheck : Object {
    int64_t second = 0;
};

bool RaisesDanceLimit(const Net::IAP& purchase) {
    const auto* package = RunningPackage(purchase);
    return package && package->GoodsOption(1) > 0;
}

}  // namespace

void User::ApplyGameStats() {
    if (!bModified) return;
    try {
        // If this throws, the old result stays and `bModified` remains set, so the next call tries
        // again.
        GameStats = Game::GameStats::Calculate(data, 0);
    } catch (const std::exception& error) {
        return AppLogger::OnException(error);
    }
    bModified = false;

    // The flag is set on the first pass, so the handler is added just once.
    if (std::exchange(bRunStats, true)) return;
    nextStatsCheck = Time::Game() + STATS_CHECK_SECONDS;
    Loop::At(Loop::Phase::ANIMATE).Add(On(this, &User::RecheckStats));
}

void User::RecheckStats() {
    if (Time::Game() < nextStatsCheck) return;
    nextStatsCheck = Time::Game() + STATS_CHECK_SECONDS;
    if (!IsLoaded()) return;
    // The window leaves out `before` and includes `now`, so neighbouring checks do not report an
    // end twice. With checks at 100 and 103, a ttl of 103 is found at 103 and not again at 106.
    const int64_t now = Global::Utils().Secs(), before = std::exchange(Service<LastCheck>().second, now);
    const auto hasEnded = [&](const auto& costume) {
        return costume.second->ttl > before && costume.second->ttl <= now;
    };
    if (std::ranges::any_of(CostumeMap(), hasEnded)) ModifyStats();
    ApplyGameStats();
}

// Deck 0 gets the stored result, as old as the last successful ApplyGameStats; another deck is
// calculated on each call.
Ref<Game::GameStatsResult> User::GetGameStats(int deck) const {
    return deck == 0 ? GameStats : Game::GameStats::Calculate(data, deck);
}

void User::ResetShopBuff() {
    const Net::ShopBuff before = std::exchange(shopBuff, {});
    shopTimeBuff.clear();
    for (const auto& [key, item] : Shops()) {
        const auto row = Table::Reader().Shop.Find(item->Index());
        if (!row) continue;
        if (static_cast<SHOP_BUFF>(row.Type()) == SHOP_BUFF::CHAR_LVL_UP && !Game::GameStats::IsStageMode()) continue;
        const bool hasRunOut = Game::GameStats::HasRunOut(*item, row);
        if (!hasRunOut) Game::GameStats::AddShopBuff(shopBuff, item->Level(), row);
        // An item that has run out stays listed while it cools down, so that UpdateTime can finish
        // it.
        if (row.Lifetime() != 0 && (!hasRunOut || item->CoolTime() > 0)) shopTimeBuff.push_back(item);
    }
    if (!std::ranges::equal(before, shopBuff)) ModifyStats();
}

// Items that end by the clock are left out because their CoolTime is a moment to compare with the
// clock, not a remainder to shrink.
void User::CoolDown(double seconds) {
    for (const Ref<Net::Shop>& item : shopTimeBuff)
        if (!ShopTime::EndsByClock(*item)) item->SetCoolTime(std::max(item->CoolTime() - seconds, 0.0));
}

void User::UpdateTime(float deltaTime) {
    if (IsLoaded()) CoolDown(deltaTime);
    if (!IsLoaded() || (Sleep() && Sleep()->state == Enum::SLEEP_STATE::ASLEEP)) return;
    const auto now = static_cast<double>(Global::Utils().Secs());
    // The loop runs over a copy because its body erases from the list and may rebuild it.
    for (const Ref<Net::Shop>& item : std::vector(shopTimeBuff)) {
        const auto row = Table::Reader().Shop[item->Index()];
        if (ShopTime::EndsByClock(*item)) {
            if (now <= item->CoolTime()) continue;
            item->SetCoolTime(0);
            item->SetTTL(0);
            std::erase(shopTimeBuff, item);
            continue;
        }
        if (item->TTL() <= 0) {  // it only cools down
            if (item->CoolTime() <= 0) std::erase(shopTimeBuff, item);
            continue;
        }
        item->time += deltaTime;
        item->SetTTL(std::max(item->TTL() - deltaTime, 0.0f));
        if (item->TTL() > 0) continue;
        if (row.Cooltime() == 0) Shops().Remove(item->Index());
        // The rebuild has replaced the list, so the copy is out of date and the loop stops here.
        return ResetShopBuff();
    }
}

// The extra is added once, however many packages qualify: a base of 100, a buff of 20 and an extra
// of 50 give 170.
int User::DanceMaxReward() const {
    const int limit = Table::ConstInt("STAGE_BOX_CASH_LIMIT") + RoundToInt(shopBuff[SHOP_BUFF::DANCE_MAX_JEM]);
    for (const auto& [key, purchase] : IAPHistory())
        if (RaisesDanceLimit(*purchase)) return limit + Table::ConstInt("STAGE_BOX_Plus_Value");
    return limit;
}

}  // namespace App::Data
