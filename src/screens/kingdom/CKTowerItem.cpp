/*
 * Draws one floor of the tower's column according to where it lies from the user's current floor.
 * SetData fixes the stage and its state, on which selection and clicks then depend.
 */
#include "screens/kingdom/CKTowerItem.h"

#include "engine/base/Text.h"
#include "engine/draw/DrawPanel.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"

DESCRIBE(CKTowerItem) {
    FIELD(clearedGroup, currentGroup, availableGroup, lastTopGroup, normalBg, firstBg, lastBg, selectedObj, button,
          floorSign, bgPanel, labelFloor);
    CLICK(button, OnClickButton);
}

CKTowerItem::State CKTowerItem::StateOf(int stage) {
    const int current = Global::Data::User().KingdomStage();
    // Tested first, or the piece above the highest floor would count as a floor. With 100 floors
    // and the user on 40, 39 is cleared, 41 available and 101 the top.
    if (stage > Table::ConstInt("Kingdom_FloorMax")) return State::LastTop;
    return stage < current ? State::Cleared : stage == current ? State::Current : State::Available;
}

void CKTowerItem::SetData(int target) {
    stage = target;
    state = StateOf(stage);
    clearedGroup->SetActive(state == State::Cleared);
    currentGroup->SetActive(state == State::Current);
    availableGroup->SetActive(state == State::Available);
    lastTopGroup->SetActive(state == State::LastTop);
    firstBg->SetActive(stage == 1);
    lastBg->SetActive(state == State::LastTop);
    normalBg->SetActive(stage != 1 && state != State::LastTop);
    floorSign->SetActive(state != State::LastTop);
    labelFloor->SetText(Text::Format(Util::UIText("UI_FLOOR_TEXT"), stage));
}

void CKTowerItem::SetPanel(const DrawPanel& column, int place) {
    // Each place gets its own depth above the column: at depth 10, place 0 lies at 11 and place 3
    // at 14.
    bgPanel->SetDepth(column.Depth() + 1 + place);
}

void CKTowerItem::SetSelectedObj(int target) {
    selectedObj->SetActive(stage == target);
}

void CKTowerItem::OnClickButton() {
    if (state != State::LastTop) onClick(stage);
}
