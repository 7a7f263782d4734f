/*
 * Copies the columns of four kinds of table row into one set of values, so that readers need not
 * know the table. Each Init passes through TakeBody, which first resets every value; TakeFighter
 * adds the combat columns for characters and monsters and ends with TakeSkills. Whatever belongs
 * to one kind alone has to be set after these calls, or the reset would wipe it.
 */
#include "model/units/UnitDesc.h"

#include "tables/Tables.h"
#include "tables/rows/CActive.h"
#include "tables/rows/CCharacter.h"
#include "tables/rows/CHelper.h"
#include "tables/rows/CMonster.h"
#include "tables/rows/CPets.h"

namespace App {
namespace {

// The columns that all four tables have.
template <class Row>
void TakeBody(UnitValues& desc, Row row) {
    // Descriptions are reused through a pool, so values of the former unit would otherwise show
    // wherever the new row has no column.
    desc = {};
    desc.ID = row.ID();
    desc.Name = row.Name();
    desc.Height = row.Height();
    // The column holds the full width: 3 becomes 1.5 to each side.
    desc.Width = row.Width() * 0.5f;
    desc.MOVSPD = row.MOVSPD();
}

void TakeSkills(UnitValues& desc, std::vector<int> sequence) {
    desc.SkillSeq = std::move(sequence);
    if (const auto* skills = Table::GenData().Active.Find(desc.ID))
        for (const auto skill : *skills) desc.SkillOpen.Set(skill.SeqNo(), skill.OpenGrade());
    // The first 0 ends the rotation: 5, 7, 5, 0, 9 gives 5, 7, 5, repeats included, while SkillSeq
    // keeps all five numbers. The opening grades must be in SkillOpen before this loop looks them
    // up.
    for (const int seqNo : desc.SkillSeq) {
        if (seqNo == 0) break;
        desc.SkillSeq2.push_back({seqNo, desc.SkillOpen.At(seqNo)});
    }
}

// The columns of characters and monsters.
template <class Row>
void TakeFighter(UnitValues& desc, Row row) {
    TakeBody(desc, row);
    desc.Skin = row.Skin();
    desc.AirGround = static_cast<Enum::UNIT_TYPE_AIRGROUND>(row.AirGround());
    desc.Type1 = static_cast<Enum::UNIT_TYPE_ATK>(row.Type1());
    desc.Type2 = static_cast<Enum::UNIT_TYPE_SIZE>(row.Type2());
    desc.Type = row.Type1() + row.Type2();
    desc.HP = row.HP();
    desc.ATK = row.ATK();
    desc.DEF = row.DEF();
    desc.MDEF = row.MDEF();
    desc.CRIT = row.CRIT();
    desc.CPOW = row.CPOW();
    desc.HIT = row.HIT();
    desc.DOD = row.DOD();
    desc.ATTDELAY = row.ATTDELAY();
    desc.HP_inc = row.HPinc();
    desc.ATT_inc = row.ATTinc();
    desc.DEF_inc = row.DEFinc();
    TakeSkills(desc, row.SkillSeq());
}

}  // namespace

Enum::ACHIEVE_KILL_MON KindOfKill(TBL::Data::CMonster row) {
    using enum Enum::ACHIEVE_KILL_MON;
    const bool flies = row.AirGround() == static_cast<int>(Enum::UNIT_TYPE_AIRGROUND::AIR);
    // Flying outweighs size. For the rest, the number of Type2 is taken over as it is, so the
    // values of UNIT_TYPE_SIZE and ACHIEVE_KILL_MON have to agree.
    return flies ? AIR : static_cast<Enum::ACHIEVE_KILL_MON>(row.Type2());
}

void UnitDesc::Init(TBL::Data::CCharacter row) {
    TakeFighter(*this, row);
    CharacterIcon = row.CharacterIcon();
    Weapon = row.Weapon();
    RunSound = row.RunSound();
    Pos = row.Pos();
    RageSkill = row.RageSkill();
    MineSkill = row.MineSkill();
    BeginSkill = row.BeginSkill();
    Max_ATTDELAY = row.MaxATTDELAY();
    Max_MOVSPD = row.MaxMOVSPD();
}

void UnitDesc::Init(TBL::Data::CMonster row) {
    TakeFighter(*this, row);
    if (Skin.empty()) Skin = "default";
    Pos = -1;
    Immune = static_cast<float>(row.Immune());
    HIT_inc_start_Lv = row.HITincstartLv();
    HIT_inc = row.HITinc();
    DOD_inc = row.DODinc();
    AchieveType = KindOfKill(row);
}

// Helpers and pets skip TakeFighter, so their combat values stay at the defaults and their skill
// lists stay empty.
void UnitDesc::Init(TBL::Data::CHelper row) {
    TakeBody(*this, row);
    CharacterIcon = row.CharacterIcon();
    Skin = row.Skin();
    Pos = row.Pos();
}

void UnitDesc::Init(TBL::Data::CPets row) {
    TakeBody(*this, row);
    Pos = row.Pos();
}

// Only the containers that TakeSkills fills step by step are emptied here; the other values stay
// until the next Init resets them.
void UnitDesc::CleanUp() {
    SkillOpen.Clear();
    SkillSeq2.clear();
}

}  // namespace App
