/*
 * Fills or empties the two weapon slots of a figure. Each call writes both slots, so no picture of
 * an earlier weapon stays behind.
 */
#include "battle/kinds/WeaponSlots.h"

#include "battle/units/BaseCtrl.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/figure/Figure.h"

namespace App::Unit::WeaponSlots {

const Picture* Arm(Figure& figure, std::string_view sheet, const std::string& name) {
    const Picture* weapon = sheet.empty() ? nullptr : Pictures::FindInAtlas(sheet, name);
    figure.SetSlotPicture(BaseCtrl::mainWeaponSlot, weapon);
    // The twin is looked up only when the main picture was found: "axe" comes first, then "axes".
    figure.SetSlotPicture(BaseCtrl::subWeaponSlot, weapon ? Pictures::FindInAtlas(sheet, name + "s") : nullptr);
    return weapon;
}

void Disarm(Figure& figure) {
    figure.SetSlotPicture(BaseCtrl::mainWeaponSlot, nullptr);
    figure.SetSlotPicture(BaseCtrl::subWeaponSlot, nullptr);
}

}  // namespace App::Unit::WeaponSlots
