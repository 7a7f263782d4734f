/*
 * Shows the contents of one step's box: its title, the stage it asks for, the box icon and a row
 * for each thing inside. All of it comes from the Opening handed over by the caller, and Init
 * fills the window once.
 */
#include "screens/events/startdash/EventStartDashRewardInfoPanel.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/events/EventRewardItem.h"
#include "screens/events/PresentFace.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/texts/UIText.h"
#include "ui/widgets/Rows.h"

DESCRIBE(EventStartDashRewardInfoPanel) {
    FIELD(buttonClose, grid, labelTitle, labelStage, iconBox, itemPref);
    CLICK(buttonClose, ClickCloseBtn);
}

void EventStartDashRewardInfoPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto [step, things] = data.Get<Opening>(0);
    labelTitle->SetText(Util::UIText(step.ContainerName()));
    labelStage->SetText(Text::Format(Util::UIText("UI_START_DASH_REACH"), step.Stage()));
    iconBox->SetSprite("Atlas/Common/Shop Icon", Table::GenData().ArmsBoxDesc[step.BoxID()].IconSprite());

    // One row per thing, in the same order, so the index serves both lists.
    const auto rows = Rows<EventRewardItem>(grid, itemPref, things.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->SetData(PresentFace::Of(things[i]));
}
