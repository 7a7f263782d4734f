#pragma once

#include "core/enums/UI_PANEL.h"

namespace App::UI {

// Something to be proud of, to tell others: a party level, a weapon, or a hero with the grade reached.
struct ShareOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::FACEBOOK_SHARE_PANEL;
    enum TYPE { PARTY_LV, WEAPON, GRADE };  // for Panel::CheckFacebook

    int partyLevel = 0;
    int weapon = 0;
    int hero = 0, grade = 0;
};

struct LuckyCoinOpening {
    static constexpr auto PANEL = Enum::UI_PANEL::MAIN_LUCKY_COIN_PANEL;

    bool isToss = false;  // of the next coin; else a look at what they do
};

// EVENT_PANEL, once a box was opened over it.
class IEventPanel {
public:
    virtual ~IEventPanel() = default;
    virtual void RefreshEventStore(bool isPackage) = 0;  // the parcels, or else the things for tags
};

// STARTDASH_PANEL, likewise.
class IStartDashPanel {
public:
    virtual ~IStartDashPanel() = default;
    virtual void SetNextFocus() = 0;  // scrolls to the player's present step
};

}  // namespace App::UI
