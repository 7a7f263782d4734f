#include "screens/title/GameQuitPanel.h"

#include "engine/scene/Loop.h"
#include "ui/helpers/Hierarchy.h"

DESCRIBE(GameQuitPanel) {
    LOOKS_UP("GOQuiteBtn", "GOCloseBtn");
}

void GameQuitPanel::OnCreate() {
    const App::UI::NodeMap nodes = Util::GetAllChild(GetNode());
    Util::Clicks(nodes.At("GOQuiteBtn").go).Add(On(this, &GameQuitPanel::ClickGameQuitBtn));
    Util::Clicks(nodes.At("GOCloseBtn").go).Add(On(this, &GameQuitPanel::ClickCloseBtn));
}

void GameQuitPanel::ClickGameQuitBtn() {
    Loop::Quit();
}
