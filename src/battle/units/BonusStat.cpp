/*
 * Works out the present value of a stat and scales it by a ratio. CurrentStat picks the source:
 * the mode, the unit's row with its own stats, constants, or the mana of one particular unit of
 * the user. Stats without a case count as 0, so they add no bonus.
 */
#include "battle/units/BonusStat.h"

#include "battle/mode/GameMode.h"
#include "battle/units/BuffList.h"
#include "core/pools/GlobalPool.h"
#include "engine/base/Numbers.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "tables/Tables.h"

namespace App::Unit {

using Enum::STATS;

namespace {

int Mana(Game::GameMode& mode, STATS stat) {
    const App::Data::User& user = Global::Data::User();
    // Without a loaded user or that unit there is no mana at all, and not even the default
    // applies.
    const Ref<App::Data::PC> mage = user.IsLoaded() ? user.FindPC(Global::Pool::GetConstantIndex()) : nullptr;
    if (!mage) return 0;
    const int mana = stat == STATS::FAKE_MANA ? mode.FakeMana(*mage, true, false) : mode.FatalMana(*mage, true, false);
    // The default is a lower bound, not an addition.
    return std::max(mana, Table::ConstInt("Stat_Mana_Default"));
}

BigInteger CurrentStat(Game::GameMode& mode, const App::Data::Unit& data, const BuffList* buffs, STATS stat) {
    const bool isBuffed = buffs && !buffs->IsEmpty();
    const auto buffed = [&](const BigInteger& value) { return isBuffed ? buffs->ApplyBuff(value, stat) : value; };
    const auto own = [&] { return data.GameStats().Get(stat); };
    const UnitDesc& desc = *data.Desc;

    switch (stat) {
        // These four hand the buffs to the mode, so they do not go through `buffed` here.
        case STATS::HP: return mode.MaxHP(data, buffs);
        case STATS::ATK: return mode.ATK(data, buffs);
        case STATS::DEF: return mode.DEF(data, buffs);
        case STATS::MDEF: return mode.MDEF(data, buffs);
        case STATS::CRIT: return buffed(desc.CRIT + own());
        case STATS::CPOW: return buffed(desc.CPOW + own());
        case STATS::HIT: return buffed(desc.HIT + own());
        case STATS::DOD: return buffed(desc.DOD + own());
        // The own stat is a rate that divides: with 0.25, a delay of 2 falls to 1.6. For MOVSPD it
        // multiplies, so a speed of 4 rises to 5.
        case STATS::ATTDELAY: return buffed(desc.ATTDELAY / (own() + 1));
        case STATS::MOVSPD: return buffed(desc.MOVSPD * (own() + 1)).ToFloat();
        case STATS::LEVEL_UP:
            // Each part becomes an int before the sum, so their fractions are not added together.
            return buffed(ToInt(own()) + ToInt(Global::Data::User().ShopBuff().Get(Enum::SHOP_BUFF::CHAR_LVL_UP)));
        // The two soul stats and the mana leave `buffs` out.
        case STATS::SOULGAIN_RATE: return Table::Const("Soul_GetRate_Default") + own();
        case STATS::SOULGAIN_UP: return Table::Const("Soul_GetSoul_Default") + std::trunc(own());
        case STATS::FAKE_MANA:
        case STATS::FATAL_MANA: return Mana(mode, stat);
        default: return 0;
    }
}

}  // namespace

BigInteger BonusStat(Game::GameMode& mode, const App::Data::Unit& unit, const BuffList* buffs, float ratio,
                     STATS stat) {
    return CurrentStat(mode, unit, buffs, stat) * ratio;
}

}  // namespace App::Unit
