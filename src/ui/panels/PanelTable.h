#pragma once

#include <span>

#include "core/enums/UI_PANEL.h"

namespace App::UI {

enum class PanelKind {
    SCREEN,
    MESSAGE,  // waits its turn: its button carries an action, or what was won is told nowhere else
    NOTICE,   // passes by itself
    BUSY      // until an answer has come
};

// What a panel's being open does to the game. A row names only what is not so.
struct PanelEffects {
    bool isAutoClose = true;   // the back key reaches it
    bool isStop = true;        // it pauses a beginner's battle
    bool isStopCamera = true;  // for all others, closing it switches the battle camera's node on
    bool isAbleRage = true;    // it blocks rage, taps on the field and the camera drag
    PanelKind kind = PanelKind::SCREEN;
};

struct PanelTemplate {
    Enum::UI_PANEL id{};
    const char* path = nullptr;
};

struct UIPanelData : PanelTemplate, PanelEffects {};

namespace PanelTable {

std::span<const UIPanelData> Rows();
// nullptr for the three ids that have no panel.
const UIPanelData* Find(Enum::UI_PANEL id);

}  // namespace PanelTable

}  // namespace App::UI
