#include "screens/title/GameQuitPanel.h"

#include "core/settings/CInfo.h"
#include "engine/draw/Label.h"
#include "engine/scene/Loop.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE(GameQuitPanel) {
    FIELD(labelAsk, GOQuiteBtn, GOCloseBtn);
    CLICK(GOQuiteBtn, ClickGameQuitBtn);
    CLICK(GOCloseBtn, ClickCloseBtn);
}

void GameQuitPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const App::Data::User& user = Global::Data::User();
    const bool isAtItsLimit = Global::UI::Panel().IsStageScene() && user.Stage() >= Global::Info().MaxEnableLv;
    const bool mayHint = isAtItsLimit && user.PartyLv() >= Table::ConstInt("SleepMode_Level_Limit");
    labelAsk->SetText(Util::UIText("UI_QUIT_ASK") + (mayHint ? " " + Util::UIText("UI_QUIT_ASK_BED") : ""));
}

void GameQuitPanel::ClickGameQuitBtn() {
    Loop::Quit();
}
