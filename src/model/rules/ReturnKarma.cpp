/*
 * Computes the karma of a return in two steps: Base puts the stage through a curve of table
 * constants, and WithBonus multiplies the result by the deck's stat and an optional doubling.
 */
#include "model/rules/ReturnKarma.h"

#include "core/enums/DECK_SLOT.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"

namespace App::Game::ReturnKarma {
namespace {

using Table::Const;

// Each term in single precision, their sum in double.
double Curve(float s) {
    const float knee = Const("REBORN_REWARD_PAR4");
    double karma = Const("REBORN_REWARD_PAR1") +
                   Const("REBORN_REWARD_PAR2") * std::pow(std::min(knee, s), Const("REBORN_REWARD_PAR3"));
    // Above the knee the first power term stays at its value for the knee, and a second one is
    // added.
    if (knee < s)
        karma +=
            Const("REBORN_REWARD_PAR1_1") +
            Const("REBORN_REWARD_PAR2_1") * std::pow(s - Const("REBORN_REWARD_PAR4_1"), Const("REBORN_REWARD_PAR3_1"));
    return karma + s * Const("REBORN_REWARD_PAR0");
}

}  // namespace

double Base(int mapId, int stage) {
    const auto s = static_cast<float>(stage + 1);
    const auto map = Table::Reader().MapData.Find(mapId);
    // An unknown map is treated like one with soul formula 0.
    if (!map || map.SoulFormula() == 0) return Curve(s);
    return Curve(s * Const("REBORN_PLANET_REWARD_PAR1")) / Const("REBORN_PLANET_REWARD_PAR2");
}

BigInteger WithBonus(double base, bool isDoubled) {
    const Net::Stats deck = Global::Data::User().GetPlayerStats(static_cast<int>(Enum::DECK_SLOT::RETURN));
    // With a base of 100, a stat of 0.5 and doubling, this gives 100 * 1.5 * 2 = 300.
    return base * (deck.Get(Enum::STATS::REBIRTH_REWARD) + 1) * (isDoubled ? 2 : 1);
}

}  // namespace App::Game::ReturnKarma
