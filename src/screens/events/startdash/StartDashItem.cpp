/*
 * Draws one step of the road from its row and state, and passes presses on. SetData keeps a copy
 * of the row, which both click handlers need later: fetching goes up to the StartDashPanel above,
 * and the info button opens the list of the box's contents.
 */
#include "screens/events/startdash/StartDashItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "screens/events/startdash/EventStartDashRewardInfoPanel.h"
#include "screens/events/startdash/StartDashPanel.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmBox.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE(StartDashItem) {
    FIELD(objFocus, objLampOff, objLampOn, buttonInfo, buttonGet, objWait, objComplete, iconReward, labelStage,
          labelTitle, labelReward, labelWait);
    CLICK(buttonGet, OnClickGet);
    CLICK(buttonInfo, OnClickInfo);
}

using App::Data::StartDashSteps::State;
using Util::UIText;

void StartDashItem::SetData(const App::Data::StartDashSteps::Step& shown, bool isNext) {
    row = shown.row;
    labelStage->SetText(Text::Of(row.Stage()));
    labelTitle->SetText(UIText(row.ContainerName()));
    labelReward->SetText(row.BannerDesc());
    const auto box = Table::GenData().ArmsBoxDesc[row.BoxID()];
    iconReward->SetSprite("Atlas/Common/Shop Icon", box ? box.IconSprite() : "");

    const State state = shown.state;
    objFocus->SetActive(isNext);
    objLampOn->SetActive(state != State::AHEAD);
    objLampOff->SetActive(state == State::AHEAD);
    objComplete->SetActive(state == State::FETCHED);
    buttonGet->SetActive(state == State::DUE);
    // Exactly one of three shows: the fetched mark, the button to fetch, or this waiting note.
    objWait->SetActive(state != State::FETCHED && state != State::DUE);
    // The waiting note depends on what is missing. An achieved step names the order, a reached one
    // the way home, and a step ahead names its stage. Due and fetched steps also land in the last
    // case, but their note is hidden.
    labelWait->SetText(state == State::ACHIEVED  ? UIText("UI_START_DASH_ORDER")
                       : state == State::REACHED ? UIText("UI_START_DASH_HOME")
                                                 : Text::Format(UIText("UI_START_DASH_REACH"), row.Stage()));
}

void StartDashItem::OnClickGet() {
    GetNode()->GetAbove<StartDashPanel>()->Fetch(row.MapID());
}

void StartDashItem::OnClickInfo() {
    // A box without a list of contents opens nothing.
    if (const auto* things = Table::GenData().ArmBox.GetBox(row.BoxID()))
        Global::UI::Panel().ShowPanel(EventStartDashRewardInfoPanel::Opening{row, *things});
}
