#pragma once

#include "engine/content/Template.h"

// The right-hand pages of the hero screen (GAME_INFO_PANEL). The screen finds them in its template by these classes:
//
//     class SkillList : public HeroPage                     // UI/Info/SkillPage, the field `skillList`
//     class CostumeList : public HeroPage                   // UI/Info/CostumePage, `costumList`
//     class PetStatusInfoList : public HeroPage             // UI/Info/PetStatusPage, `petStatsinfoList`
//     class PetWeaponsList : public PetWeaponPage           // UI/Info/PetListPage, `petWeaponList`
//
// Who is shown? The screen tells the page with Init: when its tab is opened, and when another unit is chosen on it. Ask
// nobody else, and show nothing of the last unit.
//
// How does a page bring the screen up to date after a change? Through the panel manager, also from a late reply; these
// do nothing while the screen is closed:
//
//     RefreshCharPanelInfo(charIdx, isSkill)    a skill was levelled: the hero's numbers and the red dots
//     RefreshCostumePanelInfo()                 a costume was bought, worn or taken off: faces, hero and wardrobe
//     UnselectWeapon / SelectPetWeapon          before a row is raised: the one raised before goes down
//     SetWeaponInfo, EquipWeapon                the weapon card shows this weapon; marks, card and stats follow
//
// What the screen has beyond these is IGameInfoPanel (ui/panels/links/StageScreens.h).
class HeroPage : public Component {
    COMPONENT(HeroPage, Component)

    // The page is shown already. `charIdx` is a character, 3001 (the helper) or a battle pet; owned or not.
    virtual void Init(int charIdx) = 0;
    // The wallet changed while the page is in front, in an asset that it sells for.
    virtual void UpdateAsset() {}
};

class PetWeaponPage : public HeroPage {
    COMPONENT(PetWeaponPage, HeroPage)

    // Each time the page is shown, also without an Init: the buttons follow the pet's parts.
    virtual void RefreshSettingButton() = 0;
    // A deck was loaded, or the screen has just opened on this page.
    virtual void AllRefresh() = 0;
    // This weapon changed. `isForce`: any may have, so the next showing builds the list anew.
    virtual void Refresh(int weaponIdx, bool isForce) = 0;

    virtual void SelectWeapon(int weaponIdx) = 0;
    virtual void EqiupWeapon(int weaponIdx) = 0;
    virtual void UnselectAll() = 0;

    // The owned neighbour in the list as shown; -1 at its ends.
    virtual int GetPrevNextIdx(int nowIdx, bool isPrev) const = 0;
};
