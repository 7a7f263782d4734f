#include "screens/common/BlockPanel.h"

#include "engine/draw/Label.h"
#include "engine/scene/Loop.h"
#include "net/connection/ServerNotices.h"

DESCRIBE(BlockPanel) {
    LOOKS_UP("LBMsg", "GOConfirmBtn", "GOInquiryBtn");
}

void BlockPanel::OnCreate() {
    nodes = Util::GetAllChild(mainPanel);
    Util::Clicks(nodes.At("GOConfirmBtn").go).Add(On(this, &BlockPanel::ClickCloseBtn));
    Util::Clicks(nodes.At("GOInquiryBtn").go).Add([] { App::Net::ServerNotices::Inst().InquiryWanted(); });
}

void BlockPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    nodes.At("LBMsg").Label()->SetText(data.Get<std::string>(1));
}

void BlockPanel::ClickCloseBtn(const Ref<Node>&) {
    Loop::Quit();
}
