/*
 * Earns rage charges over battle time and spends them on rage mode. GetRageCount does the earning:
 * each call credits the time since the one before, so charges grow only as long as something asks
 * for the count.
 */
#include "battle/mode/GameMode.h"
#include "battle/units/GameUnit.h"
#include "core/settings/CInfo.h"
#include "core/time/CUtils.h"
#include "engine/base/Numbers.h"
#include "model/user/User.h"
#include "net/records/Rage.h"
#include "tables/Sounds.h"
#include "tables/Tables.h"

namespace App::Game {
namespace {

constexpr int RAGE_SOUND = 10004;
constexpr double LONGEST_GAP = 10'000;

}  // namespace

int GameMode::RageCount() {
    return Global::Data::User().IsLoaded() ? GetRageCount() : 0;
}

float GameMode::RageGuage() {
    return Global::Data::User().IsLoaded() ? GetRageGuage() : 0;
}

void GameMode::InitRage() {
    rage = Make<Net::Rage>();
    rage->last = static_cast<double>(Global::Utils().MSecs());
    rage->count = Table::ConstInt(Rules().charges.first);
}

int GameMode::GetRageCount() {
    if (!rage) return 0;
    const auto now = static_cast<double>(Global::Utils().GameMSecs());
    // A gap of more than ten seconds is dropped whole: the clock restarts at now, and the next
    // line returns the old count.
    if (now - rage->last > LONGEST_GAP) rage->last = now;
    if (now == rage->last || Global::Info().OffPauseTime >= 1) return rage->count;

    const int most = Table::ConstInt(Rules().charges.most);
    // The clock moves on even if the time is then not credited, so waiting outside battle or with
    // full charges saves nothing up.
    const double elapsed = (now - std::exchange(rage->last, now)) * timeScale;
    if (rage->count >= most || state != Enum::STAGE_STATE::BATTLE || elapsed < 0) return rage->count;

    rage->time += elapsed;
    const double period = Table::ConstInt(Rules().charges.seconds) * 1000.0;
    // Two charges at once come from a clock that was turned, not from play: they are not paid, nor any after them.
    if (period <= 0 || rage->time < period || rage->time >= 2 * period) return rage->count;

    // With a period of 60 s, 61000 ms pay one charge and leave 1000. Reaching the maximum drops
    // the rest.
    rage->time = ++rage->count == most ? 0 : rage->time - period;
    OnRageGained();
    return rage->count;
}

// The gauge moves in whole seconds.
float GameMode::GetRageGuage() {
    const float period = rage ? Table::Const(Rules().charges.seconds) : 0;
    // 15.9 s of 60 show as 25 percent.
    return period > 0 ? static_cast<float>(std::trunc(rage->time / 1000)) / period * 100 : 0;
}

bool GameMode::BeginRageMode(Unit::GameUnit& unit) {
    if (!rage) return BeginRageMode();
    if (RageCount() < 1 || state != Enum::STAGE_STATE::BATTLE || !unit.BeginRageMode()) return false;
    if (Rules().rageSounds) Table::PlaySound(RAGE_SOUND);
    // Paid only after the unit has really entered rage mode.
    --rage->count;
    return true;
}

}  // namespace App::Game
