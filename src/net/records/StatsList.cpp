/*
 * Binds a passive row to the level-up row that makes it grow and asks StatGrowth for its value.
 * Init has to run before GetValue, since it fills the rows and the stat kind that GetValue uses.
 */
#include "net/records/StatsList.h"

#include "engine/base/Text.h"
#include "net/records/StatGrowth.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"

namespace App {

void Stats::Init(TBL::Data::CArmsPassive data, int openLevel) {
    _Type = static_cast<Enum::STATS>(data.Type());
    _Target = static_cast<Enum::STAT_TARGET>(data.Target());
    _ArmsPassive = data;
    _isSetStat = data.ArmIdx() == Game::StatGrowth::SetPassiveArmIdx;

    const auto& tables = Table::Reader();
    // A set passive has no weapon whose grade could pick a row; it takes row 1, which
    // GetWeaponValue does not read for it.
    _ArmLvUp = tables.ArmsLvUp[_isSetStat ? 1 : tables.Arms[data.ArmIdx()].Grade()];
    _OpenLevel = _isSetStat ? std::max(openLevel, 0) : data.OpenLevel();
    _EquipPossess = data.EquipPossess();
    _ID = data.ID();
}

float Stats::GetValue(int level, int grade) const {
    if (level < 1) return 0;
    const float value = Game::StatGrowth::GetWeaponValue(grade, level, _ArmLvUp, _ArmsPassive);
    const bool countsStages = _Type == Enum::STATS::CORVANE_MOVE_MIN || _Type == Enum::STATS::CORVANE_MOVE_MAX;
    // Stages count in whole numbers, so 2.7 becomes 2.
    return countsStages ? std::floor(value) : value;
}

float Stats::pADH1() {
    return Table::Const("ADH_par");
}

std::string StatsList::ToString() const {
    std::string text;
    for (const Ref<Stats>& stat : *this) text += Text::Format("<ID:{0}, OpenLevel:{1}>", stat->ID(), stat->OpenLevel());
    return text;
}

}  // namespace App
