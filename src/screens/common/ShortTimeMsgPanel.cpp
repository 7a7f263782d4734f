/*
 * Shows a toast, fits its plate to the text and counts down in OnFrame. Set also serves a toast
 * that is still up: the new text replaces the old one and the time starts over.
 */
#include "screens/common/ShortTimeMsgPanel.h"

#include "core/links/Popups.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Layout.h"
#include "ui/panels/Panel.h"

DESCRIBE(ShortTimeMsgPanel) {
    FIELD(head, foot, plate, labelMsg);
}

void ShortTimeMsgPanel::Init(UI_PANEL id, const Args& arguments) {
    TSBasePanel::Init(id, arguments);
    Set(data.Get<Core::ToastOpening>(0).text);
}

void ShortTimeMsgPanel::Set(const std::string& txt) {
    constexpr float SECONDS_SHOWN = 1.5f;
    constexpr Vec2 MARGINS{64, 32};
    // A closing toast is opened again first. The base's Init is called because the own one would
    // come back to Set.
    if (IsClosing()) TSBasePanel::Init(panel, {Core::ToastOpening{txt}});
    labelMsg->SetText(txt);
    // The size is measured from the label, so the text must be set before.
    Layout::SetSize(*plate, labelMsg->TextSize() + MARGINS);
    mainPanel->placement.of = Global::UI::Panel().IsNoneControl() ? head : foot;
    Layout::Refresh(*mainPanel);
    TIMER = SECONDS_SHOWN;
}

void ShortTimeMsgPanel::OnFrame() {
    if (TIMER > 0 && (TIMER -= Time::Delta()) <= 0) EndPanel();
}
