#pragma once

#include "engine/base/Event.h"
#include "net/records/WeaponItem.h"
#include "tables/rows/CArms.h"

namespace App::UI {

// One kind of weapon that the player owns: its caps, what its next level takes, and buying that level.
class WeaponItem : public Object {
public:
    // Throws when the weapon has no Arms row.
    explicit WeaponItem(const Net::WeaponItem& item);

    TBL::Data::CArms Desc() const;
    Ref<Net::WeaponItem> Base() const;  // none when the inventory no longer holds it

    int GetGrade() const { return Desc().Grade(); }
    int GetRealGrade() const { return Desc().RealGrade(); }
    // Stones and copies for the next level; 0 past the end of the table.
    int GetLevelUpCost() const;
    int GetLevelUpItemCount() const;
    bool isMaxLv() const { return isMaxLv(Base()->Level()); }
    bool isMaxLv(int level) const;
    bool isMaxTransGrade() const;

    // False, and nothing is sent, when stones or copies fall short. The action follows a successful reply.
    bool levelUp(int idx, Action nextLvlUpAction, bool isPetWeapon);

private:
    int id;  // not the row, which does not outlast a reload of the tables
};

}  // namespace App::UI
