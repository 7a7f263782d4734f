#pragma once

// What the main screen asks of the parts of "UI/MainPanel" that belong to other features. The component of each derives
// from its interface.
namespace App::UI {

// The team's icon: AccountIcon.
class IAccountIcon {
public:
    virtual ~IAccountIcon() = default;
    virtual void Init() = 0;
    virtual void SetFrame() = 0;
};

// The reminder of the start dash: StartDashAlarmPanel.
class IStartDashAlarmPanel {
public:
    virtual ~IStartDashAlarmPanel() = default;
    virtual void Init() = 0;
    virtual void Show() = 0;
    virtual void SetStep() = 0;
};

// The choice of a weapon deck: WeaponSetGroup.
class IWeaponSetGroup {
public:
    virtual ~IWeaponSetGroup() = default;
    virtual void Init() = 0;
    virtual bool Close() = 0;  // false when it was folded up already
};

}  // namespace App::UI
