#pragma once

#include <string>

#include "core/enums/UI_PANEL.h"
#include "engine/scene/Node.h"

// What the groups of the side menu share.
namespace MenuButtons {

bool IsBuilt(App::Enum::UI_PANEL screen);
// Gives the button its action; it is shown only when the screen that it leads to is built.
void Bind(const Ref<Node>& button, App::Enum::UI_PANEL screen, Action action);
// The same for a button that closes the menu and opens the screen without arguments.
void Bind(const Ref<Node>& button, App::Enum::UI_PANEL screen);
void CloseMenu();
void Toast(const std::string& text);
// Asks for a nickname when the player has none yet.
bool CheckNickname();

}  // namespace MenuButtons
