/*
 * Shows a message that scales in, followed by an icon once the text is done.
 */
#include "screens/common/AlertPanel.h"

#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"

DESCRIBE(AlertPanel) {
    FIELD(label, textPanel, pointIcon);
    METHOD(ShowPoint);
}

void AlertPanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    ShowPanel(data.Get<Opening>(0).text);
}

void AlertPanel::ShowPanel(std::string_view msg) {
    label->SetText(msg);
    // The icon is hidden before the text starts, so it cannot show until ShowPoint turns it on.
    pointIcon->SetActive(false);
    textPanel->SetActive(true);
    textPanel->Get<ScaleTween>()->Restart();  // its end calls ShowPoint
}

void AlertPanel::ShowPoint() {
    pointIcon->SetActive(true);
    pointIcon->Get<ScaleTween>()->Restart();
}
