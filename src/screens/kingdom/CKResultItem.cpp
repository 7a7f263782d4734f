/*
 * Shows one weapon with its count, creating the weapon's picture on first use.
 */
#include "screens/kingdom/CKResultItem.h"

#include "engine/base/Text.h"
#include "engine/content/Template.h"
#include "engine/draw/Label.h"
#include "screens/weapons/list/WeaponItem.h"

DESCRIBE(CKResultItem) {
    FIELD(labelAmount);
}

void CKResultItem::Init(const App::Net::RewardItem& rewardItem) {
    // A row that is filled again keeps its picture and only changes what it shows.
    if (!weaponItem) {
        weaponItem = Instantiate("UI/Weapon/WeaponItem", GetNode())->Get<WeaponItem>();
        weaponItem->GetNode()->SetAsFirstSibling();
    }
    labelAmount->SetText(Text::Format("x{0}", rewardItem.count));
    weaponItem->SetBoxOpenInfo(rewardItem.value);
}
