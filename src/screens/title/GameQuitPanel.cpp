#include "screens/title/GameQuitPanel.h"

#include "engine/scene/Loop.h"

DESCRIBE(GameQuitPanel) {
    FIELD(GOQuiteBtn, GOCloseBtn);
    CLICK(GOQuiteBtn, ClickGameQuitBtn);
    CLICK(GOCloseBtn, ClickCloseBtn);
}

void GameQuitPanel::ClickGameQuitBtn() {
    Loop::Quit();
}
