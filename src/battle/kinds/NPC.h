#pragma once

#include "battle/units/GameUnit.h"

namespace App::Unit {

// A monster. A mode takes one from Global::Pool::NPC(), calls Init and Spawn, and adds it to its lists.
class NPC : public GameUnit {
public:
    using GameUnit::Init;
    using GameUnit::Spawn;

    NPC();

    void Init(Ref<App::Data::Unit> data, Ref<Game::GameMode> mode) override;
    void CleanUp() override;

    // At a position of the level design, as number `seqNo` (from 0) of the `sum` monsters that share it.
    void Spawn(int pos, int seqNo, int sum);
    void Spawn(Vec3 pos) override;
    void SetMineType(int primaryKey, int wave, const BigInteger& gold);

    void SetEquip(const std::string& name, const std::string& sprite);
    const Picture* GetWeaponSprite() const override { return weapon; }

    // Reads the bag of its kind in order, without drawing from it.
    int CritValue() override;

    void StartTumble() override;
    Routine RunAway() override;
    Routine WaitForOnDeadEvent(float duration);

protected:
    void OnDeadEvent(float duration) override;
    // It runs off, and is gone a second later.
    Routine BeginDance() override;
    Routine BeginJump() override { return BeginDance(); }

private:
    void PutOnParts();
    void ShowImmuneMarker();
    void GiveSoul();
    void RunRight();

    const Picture* weapon = nullptr;
    Lease<Node> fxImmuneObj, goldEffect;
    int _critRandPos = 0;
};

}  // namespace App::Unit
