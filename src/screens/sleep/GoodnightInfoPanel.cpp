/*
 * Shows the sleep figures of one map: the stage limit that follows from its best stage, and the
 * stages and karma per minute of its last run.
 */
#include "screens/sleep/GoodnightInfoPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/rules/SleepWatch.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"
#include "tables/texts/UIText.h"

DESCRIBE(GoodnightInfoPanel) {
    FIELD(labelOffStageTitle, labelOffStage, labelSPM, labelKPM, buttonClose);
    CLICK(buttonClose, ClickCloseBtn);
}

void GoodnightInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const int mapId = data.Get<Opening>(0).mapId;
    // Ids up to STORY_MAP pass without a look at the user's data. For a higher one the user must
    // have map data, otherwise the panel closes with its labels unfilled.
    const bool hasBeenThere = mapId <= App::Enum::STORY_MAP || Global::Data::User().GetMapData(mapId);
    hasBeenThere ? SetInfo(mapId) : EndPanel();
}

bool GoodnightInfoPanel::ActionAndroidBackButton() {
    EndPanel();
    return true;
}

void GoodnightInfoPanel::SetInfo(int mapId) {
    const App::Game::SleepMap map(mapId);
    const auto row = Table::Reader().MapData.Find(map.mapId);
    labelOffStageTitle->SetText(Text::Format(Util::UIText("UI_SLEEPMODE_40"), row ? row.Name() : ""));
    labelOffStage->SetText(Text::Of(App::Game::SleepStageLimit(map.bestStage)));
    labelSPM->SetText(Text::Of(map.lastRun->stagePerMin));
    labelKPM->SetText(BigInteger(map.lastRun->karmaPerMin).ToDisplay(false, true));
}
