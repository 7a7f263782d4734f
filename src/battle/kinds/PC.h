#pragma once

#include "battle/units/GameUnit.h"

namespace App::Unit {

// A character in battle: of the party, on stand-by, or an enemy (a PvP opponent, the boss of a raid or kingdom).
// One on stand-by runs in from the left, uses its stand-by skill once and runs out again.
class PC : public GameUnit {
public:
    using GameUnit::Init;
    using GameUnit::Spawn;

    void Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) override;
    // For the next stage of a unit that is in the lists already.
    virtual void Reset(Ref<Game::GameMode> mode);
    // Forgets the fight, and stays where and as healthy as it is.
    void ResetBattle();
    void SetBeginSkillMode();

    // `Spawn` only chooses the place; Init and Reset put the unit there.
    void Spawn() override;
    void Spawn(Ref<Game::GameMode> mode) override;
    // To the left of the screen.
    void SpawnStandby();

    void InitWeapon();
    // Weapon 0, and outside PvP one that the player does not own, leave its hands empty.
    void EquipWeapon(int idx);
    // Arms a boss from the sheet `name`.
    void SetEquip(const std::string& name, const std::string& sprite);
    const Picture* GetWeaponSprite() const override { return weaponSprite; }

    int CritValue() override { return critRandom->Next(); }

    // Both count from 0 in each fight.
    void AddDamageValue(const BigInteger& damage) override;
    void AddKillValue(int kill) override { killCount += kill; }
    const BigInteger& DamageMeter() const { return damageMeter; }
    int KillCount() const { return killCount; }

    // None when the character does not have it.
    Ref<CActive> GetStandBySkill() const;

protected:
    void OnDeadEvent(float duration) override;
    Routine BeginDance() override;

    virtual Routine StandByNext();
    // Answers the seconds to wait before it leaves.
    virtual float UseStandBySkill();
    void MoveForward();
    void MoveBackward();

    // Passes the turn to the next skill.
    void SkipSkill();

    Vec3 spawn;

private:
    void ChooseRoutine(bool standsBy);
    void StepStandBy();
    void WaitToEnter();
    void LeaveAfterWait();

    const Picture* weaponSprite = nullptr;
    BigInteger damageMeter;
    int killCount = 0;
    float forwardLimit = 0;  // how near to its goal a stand-by character comes
    float waitTime = 0;
};

}  // namespace App::Unit
