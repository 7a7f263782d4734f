/*
 * Puts a title and a text on the panel by their keys; both buttons lead to the same inherited
 * ClickCloseBtn.
 */
#include "screens/common/InfoPopupPanel.h"

#include "engine/draw/Label.h"

DESCRIBE(InfoPopupPanel) {
    FIELD(LBTitle, LBMainDesc, GOCloseBtn, GOWithdrawBtn);
    CLICK(GOCloseBtn, ClickCloseBtn);
    CLICK(GOWithdrawBtn, ClickCloseBtn);
}

void InfoPopupPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    const auto opening = data.Get<Opening>(0);
    LBTitle->SetKey(opening.title);
    LBMainDesc->SetKey(opening.text);
}
