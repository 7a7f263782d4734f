#pragma once

#include "battle/mode/GameMode.h"
#include "modes/maps/MapStageDataMapper.h"

namespace App::Game {

// The numbers that units fight with on the story map and the planets: growth, rage, and each stage's handicaps.
// An `option` of 0 and a true penalty flag apply the handicaps; screens leave them out to show a character's own
// values.
class StageFormulas : public GameMode {
public:
    BigInteger maxHp(const Data::Unit& unit, int level, int grade) override;
    BigInteger atk(const Data::Unit& unit, int level, int grade) override;
    BigInteger Def(const Data::Unit& unit, int level, int grade) override;
    float crit(const Data::Unit& unit, int option) override;
    float CPOW(const Data::Unit& unit, int option, const BuffList* buffs) override;
    float DOD(const Data::Unit& unit, const BuffList* buffs) override;
    float ATTDELAY(const Data::Unit& unit, const BuffList* buffs, int option) override;
    float MOVSPD(const Data::Unit& unit, const BuffList* buffs, int option) override;

    float CorvayneRate(const Data::Unit& unit, bool bPanelty) override;
    int CorvayneGauage(const Data::Unit& unit, float pVal, bool bPanelty) override;
    float SoulGainRate(const Data::Unit& unit, bool is_penalty) override;
    int SoulGain(const Data::Unit& unit, bool is_penalty, bool is_display) override;
    int FakeMana(const Data::Unit& unit, bool is_penalty, bool is_display) override;
    int FatalMana(const Data::Unit& unit, bool is_penalty, bool is_display) override;

    // The whole party rages at once.
    float RemainRageTime() const { return remainRageTime; }
    std::optional<float> PartyRage() const override { return remainRageTime; }

protected:
    using GameMode::GameMode;

    MapStageDataMapper pDesc;  // the stage being played; before the first there are no handicaps
    float remainRageTime = 0;
    int rageModeLevelUp = 0;  // the levels that a rage adds

private:
    BigInteger Grow(const Data::Unit& unit, float flat, float share, float growth, int level, int grade);
    int Mana(float stat, bool is_penalty) const;
};

}  // namespace App::Game
