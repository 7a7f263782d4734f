#pragma once

// What the screens around weapons tell each other.
namespace App::UI {

// WEAPON_UPGRADE_PANEL
class IWeaponUpPanel {
public:
    virtual ~IWeaponUpPanel() = default;
    // The copies of its weapon have changed, so what can be done with them has too.
    virtual void RefreshWeaponAmount() = 0;
};

}  // namespace App::UI
