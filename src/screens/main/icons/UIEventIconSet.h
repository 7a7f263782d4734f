#pragma once

#include "screens/main/icons/BubbleIcon.h"

class Button;
class Label;

// A running event on a battle screen: the time it has left, and on a tap what it does.
class UIEventIconSet : public BubbleIcon {
    COMPONENT(UIEventIconSet, BubbleIcon)

    void Init(const std::string& text, int64_t ttl);
    void OnClickButton();
    void WaitAndCloseText();

    Ref<Node> iconObj, textObj;
    Ref<Button> button;
    Ref<Label> labelTimeLeft, labelEventContents;
};
