#include "screens/title/GameQuitPanel.h"

#include "core/enums/SLEEP_STATE.h"
#include "core/settings/CInfo.h"
#include "engine/draw/Label.h"
#include "engine/scene/Loop.h"
#include "model/user/User.h"
#include "tables/texts/UIText.h"

DESCRIBE(GameQuitPanel) {
    FIELD(labelAsk, GOQuiteBtn, GOCloseBtn);
    CLICK(GOQuiteBtn, ClickGameQuitBtn);
    CLICK(GOCloseBtn, ClickCloseBtn);
}

// Absences pay from the first return on, and asleep the party only dreams.
void GameQuitPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const App::Data::User& user = Global::Data::User();
    const bool isAsleep = user.IsLoaded() && user.Sleep() && user.Sleep()->state == App::Enum::SLEEP_STATE::ASLEEP;
    const bool waits = user.IsLoaded() && user.AllSumRebornCount() == 0;
    const bool stands = user.IsLoaded() && Global::Info().MaxEnableLv <= user.Stage();
    labelAsk->SetText(Util::UIText(isAsleep ? "UI_QUIT_ASK_ASLEEP"
                                   : waits  ? "UI_QUIT_ASK_EARLY"
                                   : stands ? "UI_QUIT_ASK_STANDS"
                                            : "UI_QUIT_ASK"));
}

void GameQuitPanel::ClickGameQuitBtn() {
    Loop::Quit();
}
