#pragma once

#include <vector>

#include "battle/mode/ModeRules.h"
#include "core/numbers/BigInteger.h"
#include "engine/base/Ref.h"

namespace App {
class BuffList;
}
namespace App::Data {
class Unit;
}

namespace App::Game {

// Every number that a unit fights with: the half of GameMode that each mode bends to its own rules. Upper-case forms
// add buffs and bonus levels to the lower-case formulas. `buffs` may be null. A mode that replaces one form of a name
// needs `using GameMode::NAME;` for the others.
class StatFormulas : public Object {
public:
    Enum::GAME_MODE Mode() const { return rules.kind; }
    const ModeRules& Rules() const { return rules; }

    // For screens: without buffs; a level or grade below 1 stands for the unit's own.
    virtual BigInteger MaxHP(const Data::Unit& unit, int level, int grade);
    virtual BigInteger ATK(const Data::Unit& unit, int level, int grade);
    virtual BigInteger DEF(const Data::Unit& unit, int level, int grade);
    virtual BigInteger MDEF(const Data::Unit& unit, int level, int grade);
    virtual float CRIT(const Data::Unit& unit, int option);
    virtual float EVD_CRIT(const Data::Unit& unit, int option);

    // For the battle.
    virtual BigInteger MaxHP(const Data::Unit& unit, const BuffList* buffs);
    virtual BigInteger ATK(const Data::Unit& unit, const BuffList* buffs);
    virtual BigInteger DEF(const Data::Unit& unit, const BuffList* buffs);
    virtual BigInteger MDEF(const Data::Unit& unit, const BuffList* buffs);
    virtual float CRIT(const Data::Unit& unit, const BuffList* buffs, float evd);
    virtual float EVD_CRIT(const Data::Unit& unit, const BuffList* buffs);
    virtual float CPOW(const Data::Unit& unit, int option, const BuffList* buffs);
    virtual float CPOW_DEF(const Data::Unit& unit, int option, const BuffList* buffs);
    virtual float CPOW_DEF(const Data::Unit& unit, const BuffList* buffs);
    virtual float HIT(const Data::Unit& unit, const BuffList* buffs);
    virtual float DOD(const Data::Unit& unit, const BuffList* buffs);
    virtual float ATTDELAY(const Data::Unit& unit, const BuffList* buffs, int option);
    virtual float MOVSPD(const Data::Unit& unit, const BuffList* buffs, int option);
    virtual int IMMUNE(const BuffList* buffs);
    virtual std::vector<int> IMMUNES(const BuffList* buffs);

    // What the server is told: with the unit's own bonus levels, but nothing that runs out.
    virtual BigInteger MaxOffHP(const Data::Unit& unit);

    virtual BigInteger maxHp(const Data::Unit& unit, int level, int grade);
    virtual BigInteger atk(const Data::Unit& unit, int level, int grade);
    virtual BigInteger Def(const Data::Unit& unit, int level, int grade);
    virtual BigInteger Mdef(const Data::Unit& unit, int level, int grade);
    virtual float crit(const Data::Unit& unit, int option);
    virtual float evd_crit(const Data::Unit& unit, int option);

    // The gauges of single characters fill only on the story map and the planets.
    virtual float CorvayneRate(const Data::Unit&, bool /*bPanelty*/) { return 0; }
    virtual int CorvayneGauage(const Data::Unit&, float /*pVal*/, bool /*bPanelty*/) { return 0; }
    virtual float SoulGainRate(const Data::Unit&, bool /*is_penalty*/) { return 0; }
    virtual int SoulGain(const Data::Unit&, bool /*is_penalty*/, bool /*is_display*/) { return 0; }
    virtual int FakeMana(const Data::Unit&, bool /*is_penalty*/, bool /*is_display*/) { return 0; }
    virtual int FatalMana(const Data::Unit&, bool /*is_penalty*/, bool /*is_display*/) { return 0; }

    // base x val^step, in the form that CONST "Calc_Formula_ADH" chooses.
    virtual BigInteger calculateByLevel(const BigInteger& base, float val, float step, bool is_log = false);
    static BigInteger GetCalculatedByLevelValueNew(const BigInteger& base, float val, float step);
    static BigInteger GetCalculatedByLevelValueOld(const BigInteger& base, float val, float step);

protected:
    explicit StatFormulas(Enum::GAME_MODE kind) : rules(ModeRules::Of(kind)) {}

    // The level that the formulas of the battle use.
    int GetLevel(const Data::Unit& unit, const BuffList* buffs) const;

    // The level of the helper on the field, which stand-by characters borrow; `fallback` without one.
    virtual int HelperLevel(int fallback) const = 0;

private:
    BigInteger Grown(const Data::Unit& unit, float flat, float share, float growth, int level, int grade);

    const ModeRules& rules;
};

}  // namespace App::Game
