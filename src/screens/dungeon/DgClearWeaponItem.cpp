/*
 * Dresses one weapon card and passes a touch to its owner together with the card itself. The owner
 * reads the card's place from it and answers with SetHeld.
 */
#include "screens/dungeon/DgClearWeaponItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/dungeon/DungeonLooks.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"

DESCRIBE(DgClearWeaponItem) {
    FIELD(SPEffect, SPWeaponIcon, SPWeaponShadow, LBWeaponCount, GOCheckOn, LBCheckOff);
    METHOD(OnClickItem);
}

void DgClearWeaponItem::Init(int weaponIdx, int count, int order, Handler<DgClearWeaponItem&> touched) {
    // Place and handler are stored before the lookup, so a card whose weapon is not in the table
    // still answers a touch correctly.
    rewardOrder = order;
    onTouch = std::move(touched);
    const auto weapon = Table::Reader().Arms.Find(weaponIdx);
    if (!weapon) return;
    LBWeaponCount->SetText(Text::Format("X{0}", count));
    for (const Ref<Sprite>& picture : {SPWeaponIcon, SPWeaponShadow})
        DungeonLooks::ShowWeapon(*picture, weapon, weapon.InfoIconSize());
    SPEffect->tint = DungeonLooks::ColorsOf(weapon.Grade()).bg;
}

void DgClearWeaponItem::SetHeld(bool on) {
    GOCheckOn->SetActive(on);
    LBCheckOff->SetActive(!on);
}
