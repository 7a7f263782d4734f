/*
 * Fills an event icon with its text and the remaining seconds as readable time, shutting any open
 * bubble first. The time is written once, so it moves on only with another Init.
 */
#include "screens/main/icons/UIEventIconSet.h"

#include "engine/draw/Label.h"
#include "engine/widgets/Button.h"
#include "ui/helpers/Formats.h"

DESCRIBE(UIEventIconSet) {
    FIELD(iconObj, textObj, button, labelTimeLeft, labelEventContents);
    METHOD(WaitAndCloseText);
    CLICK(button, OnClickButton);
}

void UIEventIconSet::Init(const std::string& text, int64_t ttl) {
    CloseBubble();
    labelEventContents->SetText(text);
    labelTimeLeft->SetText(Util::ConvertSecToTimeUnitString(ttl));
}

void UIEventIconSet::OnClickButton() {
    Explain("MainPanel_EventDesc", iconObj, textObj);
}

void UIEventIconSet::WaitAndCloseText() {
    CloseBubble();
}
