#pragma once

#include <string>

#include "core/enums/SKILL_KIND.h"
#include "core/numbers/BigInteger.h"
#include "engine/base/Text.h"
#include "model/units/BattlePet.h"
#include "model/units/PC.h"

namespace App::UI {

// One kind of unit that the player can own, as screens see it: its row, the player's own unit if there is one, and the
// rules for raising it. The kinds stand in UnitKinds.h; Global::UI::Data().Unit() holds one view for each row.
class Unit : public Object {
public:
    struct Description {
        // From a Character or a Helper row.
        template <class Row>
        explicit Description(const Row& row)
            : CharacterIcon(row.CharacterIcon()),
              CharacterIcon_Close(row.CharacterIconClose()),
              Name(row.Name()),
              UI_SaleCondition(row.UISaleCondition()),
              SaleCondition_Reborn(row.SaleConditionReborn()),
              SaleCondition_Stage(row.SaleConditionStage()),
              Prices_Cash(row.PriceCash()),
              Price_Soul(row.PriceSoul()),
              isSale(row.IsSale()) {}

        // "Joins from stage 61"
        std::string HowToJoin() const { return Text::Format(UI_SaleCondition, SaleCondition_Stage + 1); }

        std::string CharacterIcon, CharacterIcon_Close, Name, UI_SaleCondition;
        int SaleCondition_Reborn, SaleCondition_Stage, Prices_Cash, Price_Soul, isSale;
    };

    // A level-up that is checked and not yet made. There is one at most, for all units together.
    struct Item {
        int idx;
        int level;
        BigInteger cost;  // of all its levels
    };

    const Ref<App::Data::PC>& Base() const { return iBase; }  // none for a battle pet and a unit not owned
    const Ref<App::Data::BattlePet>& Bpbase() const { return ibpbase; }
    const Description& Desc() const { return desc; }
    int Grade() const { return iBase ? iBase->Grade() : 0; }

    // Probe level after level with LevelUpCheck until it refuses, then buy them all with LevelUp. Whoever may not get
    // that far calls DropPendingLevelUp, since a pending level-up blocks all other units.
    bool LevelUpCheck(int charIdx, int level);
    void LevelUp();
    static void DropPendingLevelUp();

    // The gold for the step from the present level, or from that one.
    BigInteger GetLevelUpCost() const;
    virtual BigInteger GetLevelUpCost(int /*level*/) const { return 0; }
    // Whether that grade exists and the karma covers it; nothing is paid.
    bool GradeUp(int charIdx, int grade) const;

    // Binds the player's unit if the inventory holds it; ResetBase throws if it does not.
    virtual void Check() = 0;
    virtual void ResetBase() = 0;

    virtual void SetGrade(int /*grade*/) {}
    virtual void SkillUp(int /*skillIdx*/, int /*level*/, Enum::SKILL_KIND /*skillType*/) {}
    virtual void EquipWeapon(int /*weaponIdx*/) {}
    virtual void SetInPatry() {}
    virtual void SetOutPatry() {}

    const int idx;  // of its row
    bool isHelper = false;
    bool isHave = false;
    bool isbattlepet = false;

protected:
    template <class Row>
    explicit Unit(const Row& row) : idx(row.ID()), desc(row) {}

    virtual void SetLevel(const Item& /*item*/) {}

    Ref<App::Data::PC> iBase;
    Ref<App::Data::BattlePet> ibpbase;

private:
    Description desc;
};

}  // namespace App::UI
