#pragma once

#include <cstdint>
#include <string>

#include "core/enums/UNIT_GENERIC.h"
#include "core/enums/UNIT_GROUP.h"
#include "model/units/CActive.h"
#include "model/units/UnitDesc.h"
#include "net/records/Stats.h"
#include "net/records/Unit.h"
#include "tables/rows/CAni.h"

namespace App::Data {

// What stands behind every unit that is shown or fights: its record, its rows and its skills. For the player's units
// the record is the account's own, so changes land there. Construction throws when a row is missing.
class Unit : public Object {
public:
    using CActive = Data::CActive;

    Unit(const Unit&) = delete;
    Unit& operator=(const Unit&) = delete;
    ~Unit() override;

    int Idx() const { return iBase->idx; }
    int Grade() const { return iBase->grade.ToInt(); }
    int Level() const { return iBase->level.ToInt(); }
    void SetGrade(int value);
    // What a grade multiplies health, attack and defence by.
    float GetGradeParam(int grade) const;

    // The unit's bonuses; empty when it has none. Good until the player's stats are worked out anew: don't keep it.
    virtual const Net::Stats& GetStats() const;
    const Net::Stats& GameStats() const { return GetStats(); }

    // 0 for none, and for one that has expired.
    virtual int getCostume() const;
    int Costume() const { return getCostume(); }
    void SetCostume(int idx) { iBase->costume = idx; }

    // Gives description and skills back to their pools before the unit's own end.
    void Free();

    Ref<Net::Unit> iBase;
    Enum::UNIT_GENERIC GENERIC;
    Enum::UNIT_GROUP Group;
    const int64_t UUID;
    int Type = 0;            // the weapons it can hold
    bool IsStandBy = false;  // takes no part in the present fight
    Ref<UnitDesc> Desc;
    TBL::Data::CAni Ani;
    OrderedMap<int, Ref<CActive>> Active;          // by SeqNo
    OrderedMap<int, TBL::Data::CActive> InActive;  // a character's skills that its record lacked when it came

protected:
    Unit(Ref<Net::Unit> record, Enum::UNIT_GENERIC generic, Enum::UNIT_GROUP group);

    // Takes description and animations from a row; an empty one throws "idx:{0}. not_existed_{what}_data".
    template <class Row>
    void Describe(Row row, const char* what) {
        if (!row) ThrowNoRow(Idx(), what);
        TakeAni(row.Ani());
        Desc = Global::Pool::UnitDesc().GetObject();
        Desc->Init(row);
    }
    void AddSkill(const Ref<Net::Skill>& skill);
    void AddSkillsOfRecord();
    // Throws unless the weapon is at hand and of this unit's type.
    void CheckWeapon(int idx, bool atHand) const;

private:
    [[noreturn]] static void ThrowNoRow(int idx, const char* what);
    void TakeAni(int id);

    float gradeParam = 1;
};

}  // namespace App::Data
