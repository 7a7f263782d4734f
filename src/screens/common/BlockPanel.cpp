/*
 * Shows the text of a Core::MessageOpening and wires two buttons: one quits the program through
 * Loop::Quit, the other passes the inquiry on to ServerNotices.
 */
#include "screens/common/BlockPanel.h"

#include "core/links/Popups.h"
#include "engine/draw/Label.h"
#include "engine/scene/Loop.h"
#include "net/connection/ServerNotices.h"

DESCRIBE(BlockPanel) {
    FIELD(LBMsg, GOConfirmBtn, GOInquiryBtn);
    CLICK(GOConfirmBtn, ClickCloseBtn);
    CLICK(GOInquiryBtn, ClickInquiryBtn);
}

void BlockPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    LBMsg->SetText(data.Get<Core::MessageOpening>(0).text);
}

// Takes the place of the usual close: the whole loop is quit, not just the panel.
void BlockPanel::ClickCloseBtn(const Ref<Node>&) {
    Loop::Quit();
}

void BlockPanel::ClickInquiryBtn() {
    App::Net::ServerNotices::Inst().InquiryWanted();
}
