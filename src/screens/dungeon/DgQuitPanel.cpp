/*
 * Shows the title and stage of the dungeon the player is in, both read from one record when the
 * panel opens, and lets the player leave for the stage scene or close the panel.
 */
#include "screens/dungeon/DgQuitPanel.h"

#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "screens/dungeon/DungeonLooks.h"
#include "ui/panels/Panel.h"
#include "ui/widgets/ZYUISoundPlay.h"

DESCRIBE(DgQuitPanel) {
    FIELD(LBDungeonInfo, LBStageInfo, GOQuitBtnGrp, GOCloseBtnGrp);
    CLICK(GOQuitBtnGrp, ClickQuitBtn);
    CLICK(GOCloseBtnGrp, ClickCloseBtn);
}

void DgQuitPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const int idx = Global::Data::User().CurrentDungeon;
    // CurrentDungeon must name a dungeon the player has a record of, since both labels read from
    // it.
    const Ref<App::Net::Dungeon> record = Global::Data::User().GetDungeon(idx);
    LBDungeonInfo->SetText(DungeonLooks::Title(idx, record->NowLevel()));
    LBStageInfo->SetText(DungeonLooks::Stage(*record));
}

void DgQuitPanel::ClickQuitBtn() {
    GOQuitBtnGrp->OnApply();
    Global::UI::Panel().LoadStageScene(false);
}
