#include "screens/common/ShortTimeMsgPanel.h"

#include "core/links/Popups.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"

DESCRIBE(ShortTimeMsgPanel) {
    FIELD(labelMsg);
}

void ShortTimeMsgPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    Set(data.Get<Core::ToastOpening>(0).text);
}

void ShortTimeMsgPanel::Set(const std::string& txt) {
    constexpr float SECONDS_SHOWN = 1.5f;
    if (IsClosing()) TSBasePanel::Init(panel, {Core::ToastOpening{txt}});
    labelMsg->SetText(txt);
    TIMER = SECONDS_SHOWN;
}

void ShortTimeMsgPanel::OnFrame() {
    if (TIMER > 0 && (TIMER -= Time::Delta()) <= 0) EndPanel();
}
