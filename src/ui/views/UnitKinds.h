#pragma once

#include "tables/Tables.h"
#include "ui/views/Unit.h"

namespace App::UI {

// What characters and the helper share: they rise in level, grade and skills.
class GrowingUnit : public Unit {
public:
    void Check() override;
    void ResetBase() override;
    void SetGrade(int grade) override { iBase->GradeUp(grade); }
    void SkillUp(int skillIdx, int level, Enum::SKILL_KIND skillType) override {
        iBase->SkillUp(skillIdx, level, skillType);
    }

protected:
    using Unit::Unit;

    void SetLevel(const Item& item) override { iBase->LevelUp(item.level); }
    // The price, lowered by that stat of the unit; at least 1.
    BigInteger Discounted(const BigInteger& price, Enum::STATS stat) const;
    // In the inventory; none when it is not owned.
    virtual Ref<Net::Unit> Record() const = 0;
};

// The view of a character.
class PC : public GrowingUnit {
public:
    explicit PC(const TBL::Data::CCharacter& row);

    using Unit::GetLevelUpCost;
    BigInteger GetLevelUpCost(int level) const override;
    void EquipWeapon(int weaponIdx) override { iBase->SetWeapon(weaponIdx); }
    void SetInPatry() override;
    void SetOutPatry() override;

private:
    Ref<Net::Unit> Record() const override;
};

// The view of a helper.
class Helper : public GrowingUnit {
public:
    explicit Helper(const TBL::Data::CHelper& row);

    using Unit::GetLevelUpCost;
    BigInteger GetLevelUpCost(int level) const override;
    void SetInPatry() override;
    void SetOutPatry() override;

private:
    Ref<Net::Unit> Record() const override;
};

// The view of a battle pet, which only changes its weapons.
class Battlepet : public Unit {
public:
    explicit Battlepet(const TBL::Data::CCharacter& row);

    void Check() override;
    void ResetBase() override;
    void EquipWeapon(int weaponIdx) override { ibpbase->SetWeapon(weaponIdx); }
};

}  // namespace App::UI
