/*
 * Answers questions about mythic weapons by scanning the MythArmsSkill table. Each of its rows
 * ties a character and a weapon to a skill before and the skill that replaces it. The look-ups
 * differ only in the condition they hand to FirstThat, and an empty row, which counts as false,
 * means that nothing fitted. Dust is found separately, through the weapon's grade.
 */
#include "ui/helpers/MythicWeaponUtil.h"

#include "engine/base/Text.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CArms.h"
#include "tables/rows/CStandby.h"

namespace MythicWeaponUtil {
namespace {

using TBL::Data::CArmsMythGain;
using TBL::Data::CMythArmsSkill;

// Goes through the rows in table order, so where several fit, the earlier one wins.
template <class Fits>
CMythArmsSkill FirstThat(Fits fits) {
    for (const auto [id, row] : Table::Reader().MythArmsSkill)
        if (fits(row)) return row;
    return {};
}

}  // namespace

bool IsExsistMythicWeaponData(int char_idx) {
    return static_cast<bool>(FirstThat([&](auto row) { return row.CharID() == char_idx; }));
}

bool IsMythicSkill(int skill_id) {
    return static_cast<bool>(FirstThat([&](auto row) { return row.ActiveIDAfter() == skill_id; }));
}

int GetOriginSkillSeq(int char_idx, int seqNo) {
    const auto& skills = Table::Reader().Active;
    // `seqNo` is the replacement's own number. Rows whose skills are missing from the Active table
    // are passed over, so the index below meets only an id that exists.
    const CMythArmsSkill found = FirstThat([&](auto row) {
        const auto after = skills.Find(row.ActiveIDAfter());
        return row.CharID() == char_idx && skills.Find(row.ActiveIDBefore()) && after && after.SeqNo() == seqNo;
    });
    return found ? skills[found.ActiveIDBefore()].SeqNo() : 0;
}

CMythArmsSkill GetMythicSkill(int char_idx, int origin_skill_id, int weapon_idx, bool is_support) {
    // A support skill is given by its Standby row, but the mythic table knows skill ids, so it is
    // translated first.
    const int replaced = is_support ? Table::Reader().Standby[origin_skill_id].SkillID() : origin_skill_id;
    return FirstThat([&](auto row) {
        return row.CharID() == char_idx && row.ActiveIDBefore() == replaced && row.ArmsID() == weapon_idx;
    });
}

CMythArmsSkill GetMythicSkill(int char_idx, int current_skill_id) {
    return FirstThat([&](auto row) { return row.CharID() == char_idx && row.ActiveIDAfter() == current_skill_id; });
}

CMythArmsSkill GetMythicSkill(int weapon_id) {
    return FirstThat([&](auto row) { return row.ArmsID() == weapon_id; });
}

int WeaponLevelOf(int char_idx, int current_skill_id) {
    const CMythArmsSkill row = GetMythicSkill(char_idx, current_skill_id);
    // Two ways lead to level 0: no row has this replacement, or the player does not own the weapon
    // that the row names.
    const auto weapon = row ? Global::Data::User().WeaponInven().GetOr(row.ArmsID()) : nullptr;
    return weapon ? weapon->Level() : 0;
}

CArmsMythGain GetArmsGainDustData(int weaponIdx) {
    const auto weapon = Table::Reader().Arms.Find(weaponIdx);
    if (!weapon) return {};
    // The amount depends on the weapon's real grade alone, so weapons of equal grade share a row.
    for (const auto [id, row] : Table::Reader().ArmsMythGain)
        if (row.Grade() == weapon.RealGrade()) return row;
    return {};
}

std::string DustIcon(int char_idx) {
    // Character 1005 gives "icon_craft_0105".
    return Text::Format("icon_craft_01{0:00}", char_idx - HEROES_FROM);
}

}  // namespace MythicWeaponUtil
