#pragma once

// What the screens of events hear once a box was opened over them.
namespace App::UI {

// EVENT_PANEL
class IEventPanel {
public:
    virtual ~IEventPanel() = default;
    virtual void RefreshEventStore(bool isPackage) = 0;  // the parcels, or else the things for tags
};

// STARTDASH_PANEL
class IStartDashPanel {
public:
    virtual ~IStartDashPanel() = default;
    virtual void SetNextFocus() = 0;  // scrolls to the player's present step
};

}  // namespace App::UI
