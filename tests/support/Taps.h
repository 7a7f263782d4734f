#pragma once

#include "engine/journey/NodePath.h"
#include "engine/scene/Loop.h"
#include "ui/panels/Panel.h"

// What a player does on the screen.

inline void Click(const std::string& path) {
    NodePath(path).Shown().at(0)->Send("OnClick");
}

// Opens a screen and taps a button of it, once it has come in.
inline void Open(App::Enum::UI_PANEL screen, Args arguments, const std::string& button) {
    Global::UI::Panel().ShowPanel(screen, std::move(arguments));
    Loop::Run(1);
    Click(button);
}

template <class Opening>
void Open(Opening opening, const std::string& button) {
    Open(Opening::PANEL, {std::move(opening)}, button);
}
