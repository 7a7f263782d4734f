#pragma once

#include "core/enums/UI_PANEL.h"
#include "engine/scene/Node.h"

// What the groups of the side menu share.
namespace MenuButtons {

// A tap closes the menu and opens the screen.
void Bind(const Ref<Node>& button, App::Enum::UI_PANEL screen);
void CloseMenu();

}  // namespace MenuButtons
