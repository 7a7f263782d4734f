#include "screens/common/InfoPopupPanel.h"

#include "engine/draw/Label.h"

DESCRIBE(InfoPopupPanel) {
    LOOKS_UP("LBTitle", "LBMainDesc", "GOCloseBtn", "GOWithdrawBtn");
}

void InfoPopupPanel::OnCreate() {
    nodes = Util::GetAllChild(mainPanel);
    for (const char* button : {"GOCloseBtn", "GOWithdrawBtn"})
        Util::Clicks(nodes.At(button).go).Set(On(this, &InfoPopupPanel::ClickCloseBtn));
}

void InfoPopupPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    nodes.At("LBTitle").Label()->SetKey(data.Get<std::string>(0));
    nodes.At("LBMainDesc").Label()->SetKey(data.Get<std::string>(1));
}
