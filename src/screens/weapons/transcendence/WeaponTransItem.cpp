/*
 * Shows a weapon on its tile with its name and worn mark, and plays the lights behind it. The
 * lights start dark after Init and can report their end to one callback.
 */
#include "screens/weapons/transcendence/WeaponTransItem.h"

#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "model/rules/Weapons.h"
#include "model/units/PC.h"
#include "model/user/User.h"
#include "screens/weapons/list/WeaponTile.h"
#include "tables/Tables.h"
#include "tables/rows/CArms.h"
#include "ui/views/Data.h"

DESCRIBE(WeaponTransItem) {
    FIELD(tile, labelName, effGrp);
}

namespace {

bool IsWorn(int weapon) {
    // Pet weapons are asked about first; the others are compared with both weapon slots of the
    // character they belong to.
    if (Global::UI::Data().IsEquipedBattlePetWeapon(weapon)) return true;
    const Ref<App::Data::PC> owner = Global::Data::User().FindPC(App::Data::OwnerOf(Table::Reader().Arms[weapon]));
    return owner && (owner->Weapon() == weapon || owner->HolyWeapon() == weapon);
}

}  // namespace

void WeaponTransItem::Init(int weaponIdx) {
    tile->Show(App::UI::WeaponLook(weaponIdx, App::UI::WeaponPlace::DRAW));
    tile->ShowWorn(IsWorn(weaponIdx));
    labelName->SetText(Table::Reader().Arms[weaponIdx].Name());
    ResetEff();
}

std::vector<Ref<Tween>> WeaponTransItem::Lights() const {
    return effGrp->GetAllBelow<Tween>();
}

void WeaponTransItem::ResetEff() {
    // Takes off just the callback kept in eventDel, so this must run before AddEffFinished
    // replaces it.
    for (const Ref<Tween>& light : Lights()) light->onFinished.Remove(eventDel);
    effGrp->SetActive(false);
}

void WeaponTransItem::PlayEff() {
    effGrp->SetActive(true);
    for (const Ref<Tween>& light : Lights()) light->Restart();
}

void WeaponTransItem::AddEffFinished(Action callback) {
    eventDel = std::move(callback);
    // The first light speaks for the group; hooked to all of them, the callback would run once for
    // each.
    Lights().at(0)->onFinished.Add(eventDel);
}
