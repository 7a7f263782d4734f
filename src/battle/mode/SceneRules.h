#pragma once

#include <array>
#include <string_view>

#include "core/enums/UI_PANEL.h"

namespace App::Game {

// What belongs to each scene that somebody plays in: its row stands in SceneRules.cpp and names only what it has.
struct SceneRules {
    // For any other scene a row without anything.
    static const SceneRules& Of(std::string_view scene);

    std::string_view scene;
    Enum::UI_PANEL screen{};  // opened by Panel::StartPanel
    // The first of these and the screen that is open gets the back key, in ActionAndroidBackButton alone.
    std::array<Enum::UI_PANEL, 2> above{};
    bool backOffersQuit = false;  // in place of the screen's own answer
    bool isStage = false;         // a battle that goes on by itself, below the main screen
    bool isArena = false;         // the scenery stays as it was drawn, and is not lengthened to a road
    bool showsWallet = false;     // its screens follow the balances
};

}  // namespace App::Game
