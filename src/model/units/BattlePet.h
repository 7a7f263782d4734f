#pragma once

#include "core/enums/BATTLE_PET.h"
#include "model/units/Unit.h"
#include "net/records/BattlePet.h"

namespace App::Data {

// A battle pet, which wears four part weapons instead of learning skills. Each change is reported to the server.
class BattlePet : public Unit {
public:
    static constexpr int unitType = +Enum::BATTLE_PET::UNIT_TYPE;

    explicit BattlePet(const Ref<Net::BattlePet>& record);

    Net::BattleWeapons& Weapon() const { return battlePet->weapons; }
    bool IsFullWeaponSet() const { return fullWeaponSetIdx > 0; }

    // Throws, before any change, for a weapon that is not owned or does not fit.
    void SetWeapon(int idx);
    // Bares the part that `weapon` belongs on; the caller raises the event. `idx` is this pet's.
    void UnSetWeapon(int idx, int weapon);
    void AllUnSet();

    void ModifyStats();
    void ApplyGameStats() { ModifyStats(); }

    Ref<Net::BattlePet> battlePet;
    int fullWeaponSetIdx = 0;  // the set that its parts complete

private:
    void FindFullSet();
};

}  // namespace App::Data
