/*
 * Declares the page that shows battle pets' outfits in a wrapping list and keeps buttons, marks
 * and selection in step with the account.
 */
#pragma once

#include "screens/heroes/HeroPages.h"
#include "screens/heroes/pets/PetWeaponsItem.h"

class ZYUIWrapContent;

// The page of the outfits that battle pets can wear.
class PetWeaponsList : public PetWeaponPage {
    COMPONENT(PetWeaponsList, PetWeaponPage)

    void Init(int charIdx) override;
    void RefreshSettingButton() override;
    void AllRefresh() override;
    void Refresh(int weaponIdx, bool isForce) override;
    void SelectWeapon(int weaponIdx) override;
    void EqiupWeapon(int weaponIdx) override;
    void UnselectAll() override;
    int GetPrevNextIdx(int nowIdx, bool isPrev) const override;

private:
    // Gathered anew at each call, because the list reuses its rows while it scrolls.
    std::vector<Ref<PetWeaponsItem>> ShownRows() const;
    std::vector<Ref<WeaponItem>> ShownWeapons() const;

    Ref<ZYUIWrapContent> setWrap;
    Template outfit;
    // Read by the row callback, so it must be set before the list is shown.
    int nowCharIdx = 0;
};
