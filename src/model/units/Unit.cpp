/*
 * Ties a unit's record to the pooled description and skills that go with it. A derived class
 * describes the unit from its table row and then adds skills, while Free hands both back and may
 * run ahead of the destructor, which calls it again. The grade must be changed through SetGrade,
 * since GetGradeParam answers for the present grade from a stored factor.
 */
#include "model/units/Unit.h"

#include "model/units/GiveBack.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"

namespace App::Data {
namespace {

struct UnitNumbers {
    int64_t last = 0;
};

// Growth is by powers: with a constant of 1.1, grade 2 gives 1.21, and grade 0 gives 1 for any
// constant.
float GradeParamOf(int grade) {
    return std::pow(Table::Const("CHAR_GRADEUP_INC_PAR1"), static_cast<float>(grade));
}

}  // namespace

Unit::Unit(Ref<Net::Unit> record, Enum::UNIT_GENERIC generic, Enum::UNIT_GROUP group)
    : iBase(std::move(record)), GENERIC(generic), Group(group), UUID(++Service<UnitNumbers>().last) {}

Unit::~Unit() {
    Free();
}

void Unit::Free() {
    for (auto& [seqNo, skill] : Active) GiveBack(skill);
    Active.Clear();
    GiveBack(Desc);
}

void Unit::SetGrade(int value) {
    iBase->grade.SetValue(value);
    gradeParam = GradeParamOf(value);
}

float Unit::GetGradeParam(int grade) const {
    return grade == Grade() ? gradeParam : GradeParamOf(grade);
}

const Net::Stats& Unit::GetStats() const {
    // Static, because the caller gets a reference that must outlive this call.
    static const Net::Stats none;
    const auto* own = Global::Data::User().GameStats->chars.Find(Idx());
    return own ? (*own)->stats : none;
}

int Unit::getCostume() const {
    return iBase->costume > 0 && Global::Data::User().CostumeMap().IsValiate(iBase->costume) ? iBase->costume : 0;
}

void Unit::AddSkill(const Ref<Net::Skill>& skill) {
    // A rotation may name a skill several times.
    Ref<CActive>& active = Active[skill->idx];
    // A skill named again initialises the object it already has, so only one is taken from the
    // pool for each idx.
    if (!active) active = Global::Pool::ActiveSkill().GetObject();
    active->Init(Idx(), skill);
}

void Unit::AddSkillsOfRecord() {
    for (const auto& [seqNo, skill] : iBase->active) AddSkill(skill);
}

void Unit::CheckWeapon(int idx, bool atHand) const {
    // Possession comes first, so an idx that is not at hand never reaches the table.
    if (!atHand) throw GameError(Text::Format("__not_has_weapon. idx:{0}", idx));
    if (Table::Reader().Arms[idx].Type() != Type)
        throw GameError(Text::Format("__not_match_type. idx:{0}, pc:{1}", idx, Idx()));
}

void Unit::ThrowNoRow(int idx, const char* what) {
    throw GameError(Text::Format("idx:{0}. not_existed_{1}_data", idx, what));
}

void Unit::TakeAni(int id) {
    Ani = Table::Reader().Ani.Find(id);
    if (!Ani) ThrowNoRow(id, "ani");
}

}  // namespace App::Data
