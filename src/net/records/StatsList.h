#pragma once

#include <string>
#include <vector>

#include "core/enums/STATS.h"
#include "core/enums/STAT_TARGET.h"
#include "engine/base/Ref.h"
#include "tables/rows/CArmsLvUp.h"
#include "tables/rows/CArmsPassive.h"

namespace App {

// One stat of a weapon: its ArmsPassive row, bound to the ArmsLvUp row that makes it grow.
// (A unit's stat values are App::Net::Stats.)
class Stats : public Object {
public:
    Stats() = default;
    explicit Stats(TBL::Data::CArmsPassive data, int openLevel = 0) { Init(data, openLevel); }

    // `openLevel` counts only for the passive of a battle-pet set. Throws when the weapon's rows are missing.
    void Init(TBL::Data::CArmsPassive data, int openLevel = 0);

    // At a weapon level and transcendence step.
    float GetValue(int level, int grade) const;

    Enum::STATS Type() const { return _Type; }
    Enum::STAT_TARGET Target() const { return _Target; }
    const std::vector<float>& Parameter() const { return _Parameter; }
    int OpenLevel() const { return _OpenLevel; }
    int EquipPossess() const { return _EquipPossess; }  // a WEAPON_APPLY
    int ID() const { return _ID; }
    bool IsSetStat() const { return _isSetStat; }

    // The power by which passive skills of the ADH kinds grow.
    static float pADH1();

private:
    Enum::STATS _Type{};
    Enum::STAT_TARGET _Target{};
    std::vector<float> _Parameter;
    int _OpenLevel = 0;
    int _EquipPossess = 0;
    int _ID = 0;
    bool _isSetStat = false;
    TBL::Data::CArmsLvUp _ArmLvUp;
    TBL::Data::CArmsPassive _ArmsPassive;
};

// The stats of one weapon or set, in the order of their rows.
struct StatsList : std::vector<Ref<Stats>> {
    void Clear() { clear(); }
    std::string ToString() const;
};

}  // namespace App
