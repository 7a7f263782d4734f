/*
 * Builds the main menu from the places the player has reached and folds it in and out. SetMenuBtn
 * decides which places are open, FillMenu hands them the prepared buttons in that order, and
 * MakeMenuBtn dresses each one. TurnMainMenu is the single switch for isMainMenuVisible, so the
 * flag and the tweens stay together. The dungeon is listed from the start but stays locked until
 * the first return, and dongeonPanelBtn points to its button for the lock hint and the ticket
 * alarm.
 */
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Touch.h"
#include "model/user/User.h"
#include "modes/maps/PlanetUtil.h"
#include "screens/main/MainPanel.h"
#include "tables/Tables.h"
#include "ui/helpers/Hierarchy.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

namespace {

using Menu = MainPanel::MENU_ORDER;
using App::Enum::UI_PANEL;

constexpr int MENU_TWEENS = 20;

struct Place {
    Menu menu;
    const char *icon, *textKey;
    void (MainPanel::*click)();
};

// Planet has no row here, so PlaceOf gives null for it and FillMenu passes over it.
constexpr Place PLACES[] = {
    {Menu::Dungeon, "icon_go_dugeon01", "UI_Menu_3", &MainPanel::DungeonInfoBtnClick},
    {Menu::CapsuleKingdom, "icon_go_capsule01", "UI_Menu_2", &MainPanel::CapsuleKingdomBtnClick},
    {Menu::PvP, "icon_go_pvp01", "UI_Menu_1", &MainPanel::PvPBtnClick},
};

const Place* PlaceOf(Menu menu) {
    const auto place = std::ranges::find(PLACES, menu, &Place::menu);
    return place == std::end(PLACES) ? nullptr : place;
}

// The first return opens the dungeon.
bool HasReturned() {
    return Global::Data::User().ScenarioReborn()->count >= 1;
}

}  // namespace

void MainPanel::SetMenuBtn() {
    const auto& user = Global::Data::User();
    menus = {Menu::Dungeon};
    if (user.PartyLv() >= Table::Const("KingdomOpenLevel")) menus.push_back(Menu::CapsuleKingdom);
    if (PlanetUtil::IsContentsUnlocked() && !user.IsPlayingMap()) menus.push_back(Menu::Planet);
    if (user.PvP() && user.PvP()->league != 0) menus.push_back(Menu::PvP);
}

void MainPanel::FillMenu() {
    // Must come before dongeonPanelBtn is cleared, because folding the menu also hides the lock
    // hint through that pointer.
    HideMainMenu();
    SetMenuBtn();
    dongeonPanelBtn = nullptr;
    size_t used = 0;
    for (const Menu menu : menus)
        if (PlaceOf(menu)) MakeMenuBtn(menuButtons.at(used++), menu);
    for (size_t i = 0; i < menuButtons.size(); ++i) menuButtons[i].go->SetActive(i < used);
    GameBtnManuGrp->SetActive(used > 0 || petPanelBtn->IsActive());
}

void MainPanel::MakeMenuBtn(const MenuButton& button, MENU_ORDER menu) {
    const Place* place = PlaceOf(menu);
    if (!place) return;
    const bool locked = menu == Menu::Dungeon && !HasReturned();
    // Keeps the address of an element of menuButtons, so that container must not be rebuilt
    // without another FillMenu.
    if (menu == Menu::Dungeon) dongeonPanelBtn = &button;
    button.icon->SetSpriteName(place->icon);
    button.label->SetKey(place->textKey);
    button.whyLocked->SetActive(false);
    button.lock->SetActive(locked);
    // Buttons are reused for other places, so the old click has to go; a locked one then gets
    // none.
    Util::Clicks(button.go).Clear();
    if (!locked) Util::Clicks(button.go).Add(On(this, place->click));
}

void MainPanel::MainMenuBtnClick() {
    Touch::Rest();
    TurnMainMenu();
}

void MainPanel::TurnMainMenu() {
    if (menus.empty()) return;
    isMainMenuVisible = !isMainMenuVisible;
    PlayTweens(MENU_TWEENS, isMainMenuVisible);
    if (dongeonPanelBtn && !HasReturned()) dongeonPanelBtn->whyLocked->SetActive(isMainMenuVisible);
    if (isMainMenuVisible) SetNotify();  // the tower takes keys, too, and new ones come with time
}

// The back key folds the loadouts up, then the ways.
bool MainPanel::ActionAndroidBackButton() {
    const auto loadouts = weaponSetGroup->GetBelow<App::UI::IWeaponSetGroup>();
    if (loadouts && loadouts->Close()) return true;
    // Read before folding, which clears the flag. The result tells whether the key was used up
    // here.
    const bool wasOpen = isMainMenuVisible;
    HideMainMenu();
    return wasOpen;
}

void MainPanel::HideMainMenu() {
    // TurnMainMenu toggles, so calling it on a folded menu would open it.
    if (isMainMenuVisible) TurnMainMenu();
}

void MainPanel::SetNotify() {
    if (!dongeonPanelBtn || !HasReturned()) return;
    const bool isFull = Global::UI::Data().Dungeon().ticket() >= Table::Const("Dungeon_Ticket_Max");
    dongeonPanelBtn->alarm->SetActive(isFull);
    const Ref<MoveTween> hop = dongeonPanelBtn->alarm->Get<MoveTween>();
    // Rewound even when the tickets are not full, so that the alarm does not stop in the middle of
    // its hop.
    hop->ResetToBeginning();
    if (isFull) hop->PlayForward();
}
