#pragma once

#include <span>

#include "core/enums/UI_PANEL.h"

namespace App::UI {

// Where a panel's template lies, and what its being open does to the game.
struct UIPanelData {
    Enum::UI_PANEL id;
    const char* path;
    bool isAutoClose;   // the back key reaches it
    bool isStop;        // it pauses a beginner's battle
    bool isStopCamera;  // for all others, closing it switches the battle camera's node on
    bool isAbleRage;    // it blocks rage, taps on the field and the camera drag
};

namespace PanelTable {

std::span<const UIPanelData> Rows();
// nullptr for the three ids that have no panel.
const UIPanelData* Find(Enum::UI_PANEL id);
// The row's template exists and names a panel class of this program.
bool IsBuilt(const UIPanelData& row);

}  // namespace PanelTable

}  // namespace App::UI
