#include "screens/title/GameQuitPanel.h"

#include "engine/scene/Loop.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"

DESCRIBE(GameQuitPanel) {
    FIELD(labelAsk, GOQuiteBtn, GOCloseBtn);
    CLICK(GOQuiteBtn, ClickGameQuitBtn);
    CLICK(GOCloseBtn, ClickCloseBtn);
}

// Absences pay from the first return on.
void GameQuitPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const App::Data::User& user = Global::Data::User();
    const bool waits = user.IsLoaded() && user.AllSumRebornCount() == 0;
    labelAsk->SetText(Util::UIText(waits ? "UI_QUIT_ASK_EARLY" : "UI_QUIT_ASK"));
}

void GameQuitPanel::ClickGameQuitBtn() {
    Loop::Quit();
}
