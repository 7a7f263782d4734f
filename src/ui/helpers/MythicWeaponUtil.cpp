#include "ui/helpers/MythicWeaponUtil.h"

#include "tables/Tables.h"
#include "tables/rows/CStandby.h"

namespace MythicWeaponUtil {

bool IsMythicSkill(int skill_id) {
    for (const auto [id, row] : Table::Reader().MythArmsSkill)
        if (row.ActiveIDAfter() == skill_id) return true;
    return false;
}

TBL::Data::CMythArmsSkill GetMythicSkill(int char_idx, int origin_skill_id, int weapon_idx, bool is_support) {
    const int replaced = is_support ? Table::Reader().Standby[origin_skill_id].SkillID() : origin_skill_id;
    for (const auto [id, row] : Table::Reader().MythArmsSkill)
        if (row.CharID() == char_idx && row.ActiveIDBefore() == replaced && row.ArmsID() == weapon_idx) return row;
    return {};
}

}  // namespace MythicWeaponUtil
