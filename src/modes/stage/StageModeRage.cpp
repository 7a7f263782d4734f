/*
 * Keeps the rage charges and the time a running rage has left. GetRageCount turns elapsed server
 * seconds into charges on the user's record, and GetRageGuage shows the part of the next one.
 * BeginRageMode spends a charge and sets remainRageTime, which CheckRageMode counts down.
 */
#include "battle/units/GameUnit.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "model/units/Unit.h"
#include "model/user/User.h"
#include "modes/stage/StageMode.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"

namespace App::Game {

using Enum::SHOP_BUFF;

namespace {

constexpr int RAGE_SOUND = 10004;

float SecondsForCharge() {
    const int bought = ToInt(Global::Data::User().ShopBuff().Get(SHOP_BUFF::RAGE_COOL_DOWN));
    return Table::Const("RAGEMODE_GAUGE_COOLTIME") - static_cast<float>(bought);
}

}  // namespace

// By the server's clock, which unlike game time goes on while the device sleeps.
int StageMode::GetRageCount() {
    Net::Rage& rage = *Global::Data::User().Rage();
    const int max = Table::ConstInt("RAGEMODE_GAUGE_COUNT");
    if (Global::Info().FullRageMode) return max;

    const auto now = static_cast<double>(Global::Utils().Secs());
    // The mark moves on even when the charges are full, so time spent at the maximum is not
    // credited after one is used.
    const double last = std::exchange(rage.last, now);
    if (now <= last || rage.count >= max) return rage.count;

    rage.time += now - std::trunc(last);
    const int period = ToInt(SecondsForCharge());
    // Purchases can bring the period down to 0 or below; then nothing is gained and nothing is
    // divided by zero.
    const int64_t gained = period > 0 ? ToInt64(rage.time) / period : 0;
    if (gained < 1) return rage.count;

    rage.count = static_cast<int>(std::min<int64_t>(rage.count + gained, max));
    // With a period of 600, 1500 gathered seconds give 2 charges and leave 300 for the next. At
    // the maximum the rest is dropped.
    rage.time = rage.count == max ? 0 : rage.time - static_cast<double>(gained * period);
    return rage.count;
}

float StageMode::GetRageGuage() {
    const float period = SecondsForCharge();
    return period == 0 ? 0 : static_cast<float>(std::trunc(Global::Data::User().Rage()->time)) / period * 100;
}

bool StageMode::BeginRageMode() {
    if (RageCount() <= 0 || State() != Enum::STAGE_STATE::BATTLE || remainRageTime > 0) return false;
    Data::User& user = Global::Data::User();
    Table::PlaySound(RAGE_SOUND);
    // Set before the loop because the units are given it as their duration. If none of them
    // starts, it goes back to 0 and no charge is spent.
    remainRageTime =
        Table::Const("RAGEMODE_DURATION") + static_cast<float>(user.ShopBuff().Get(SHOP_BUFF::RAGE_TIME_UP_SCENARIO));

    bool started = false;
    for (const Ref<Unit::GameUnit>& unit : UnitList(UnitsOf(Enum::UNIT_GROUP::PLAYER))) {
        if (unit->IsSummon() || unit->Data()->IsStandBy) continue;
        Guard("StageMode.BeginRageMode", [&] { started |= unit->BeginRageMode(remainRageTime); });
    }
    if (started)
        --user.Rage()->count;
    else
        remainRageTime = 0;
    return started;
}

// In frame time: a faster game does not shorten a rage.
void StageMode::CheckRageMode() {
    // Stops at exactly 0, the value InitHelper compares with.
    remainRageTime = std::max(0.0f, remainRageTime - deltaTime);
}

}  // namespace App::Game
