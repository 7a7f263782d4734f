/*
 * Fills one outfit's row: its name, picture and parts, and the control that puts the whole set on.
 * Init may run again on the same row for another outfit, so it replaces what the row held before.
 * SetButton derives the state from what is owned and worn, and EquipSet changes what is worn and
 * then calls SetButton again.
 */
#include "screens/heroes/pets/PetWeaponsItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Listener.h"
#include "model/rules/WeaponUtil.h"
#include "model/user/User.h"
#include "screens/weapons/list/WeaponItem.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/StageScreens.h"
#include "ui/views/Data.h"
#include "ui/views/Unit.h"
#include "ui/widgets/Rows.h"

DESCRIBE(PetWeaponsItem) {
    FIELD(grid, setName, setAllEquipBtn, setOnSprite, SPImage, disableButton, part);
    CLICK(setAllEquipBtn, EquipSet);
}

namespace {

// May be null for a pet that is not owned, which SetButton checks before it reads the weapons.
Ref<App::Data::BattlePet> PetOf(int idx) {
    return Global::UI::Data().Unit()[idx]->Bpbase();
}

}  // namespace

void PetWeaponsItem::Init(int charIdx, TBL::Data::CPetArmsSet outfit) {
    nowCharIdx = charIdx;
    set = outfit;
    setName->SetText(set.Name());
    // Index 3 gives "icon_pet_type_0103".
    SPImage->SetSpriteName(Text::Format("icon_pet_type_01{0:00}", set.Index()));

    const auto weapons = WeaponUtil::WeaponsOf(set);
    items = Rows<WeaponItem>(grid, part, weapons.size());
    for (size_t i = 0; i < items.size(); ++i) {
        items[i]->Init(charIdx, weapons[i], nullptr, static_cast<int>(i));
        // A row can be filled anew, so a selection left from the outfit before must go.
        items[i]->UnselectItem();
        // Assigned rather than added, so that filling the row again does not stack up handlers.
        Listener::Of(items[i]->GetNode())->onClick = On(items[i].Get(), &WeaponItem::SelectItem);
    }
    SetButton();
}

// A pet that is not owned gets no button, whatever lies ready for it.
void PetWeaponsItem::SetButton() {
    const auto isOwned = [](int weapon) { return Global::Data::User().WeaponInven().Contains(weapon); };
    const bool isComplete = std::ranges::all_of(WeaponUtil::WeaponsOf(set), isOwned);
    const Ref<App::Data::BattlePet> pet = PetOf(nowCharIdx);
    // The null check has to stand before pet->Weapon(). The whole-set check runs only for a
    // complete set.
    const bool isWorn = isComplete && pet && WeaponUtil::WearsWholeSet(set, pet->Weapon());
    // At most one of the three is shown: the disabled one for missing parts, the sprite for a worn
    // set, the button for a set ready to wear. A complete set without its pet shows none.
    disableButton->SetActive(!isComplete);
    setOnSprite->SetActive(isWorn);
    setAllEquipBtn->SetActive(isComplete && pet && !isWorn);
}

// A pet that wears a part takes it off first, this one too.
void PetWeaponsItem::EquipSet() {
    App::UI::Data& data = Global::UI::Data();
    App::UI::Panel& panels = Global::UI::Panel();
    for (const int weapon : WeaponUtil::WeaponsOf(set)) {
        // The part is taken off before it is set, so that it does not stay with another pet that
        // wore it.
        if (data.IsEquipedBattlePetWeapon(weapon)) data.UnSetBattlePetWeapon(weapon);
        // Needs an owned pet; the button that leads here is shown only when there is one.
        PetOf(nowCharIdx)->SetWeapon(weapon);
        panels.UnselectWeapon(weapon);
        panels.EquipWeapon(weapon);
    }
    // That panel may not be open, in which case there is no selection to clear there.
    if (auto* info = panels.As<App::UI::IGameInfoPanel>(App::Enum::UI_PANEL::GAME_INFO_PANEL))
        info->AllPetUnSelectItem();
    // Comes after the loop, when all parts are set, so that the button can give way to the worn
    // mark.
    SetButton();
}
