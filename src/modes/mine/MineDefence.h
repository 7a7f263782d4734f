#pragma once

#include "battle/mode/GameMode.h"

namespace App::Game {

// Waves of monsters against a team of three, which has a few lives. Now and then a wave is a stone, which pays for
// every touch. So far the class holds what the battle asks of it; the run comes on top.
class MineDefence : public GameMode {
public:
    int Life() const { return life; }
    bool IsBonusMode() const { return isBonusMode; }
    bool IsBattleEnd() const { return isBattleEnd; }

    // One touch of the stone, by the player or by a character's blow.
    virtual void StoneTouch() = 0;

    BigInteger BlowDamage(const Unit::GameUnit& attacker, float atkRate) override;
    void OnDamageDealt(Unit::PC& attacker) override;
    void OnDying(Unit::GameUnit& unit) override;
    void OnKill(Unit::GameUnit& fallen, Unit::GameUnit* killer) override;
    bool BreaksDash(const Unit::GameUnit& runner, const TBL::Data::CSkillMove& row) const override;

protected:
    MineDefence();

    // Asked again in each step until the mode leaves BATTLE.
    void CheckClear() override;

    int life = 0;
    int remainMonsterCount = 0;  // of all waves so far
    BigInteger remainGoldCount;  // the run's gold
    bool waveEnd = false;        // the last wave has begun
    bool isBonusMode = false;    // this wave is a stone
    bool isBattleEnd = false;
};

}  // namespace App::Game
