/*
 * Fills one tab with its name, icon and selected mark; SetData leaves the dot as SetNoti last set
 * it.
 */
#include "screens/events/EventTabItem.h"

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"

DESCRIBE(EventTabItem) {
    FIELD(objSelected, imgIcon, labelName, objNoti);
}

void EventTabItem::SetData(const std::string& name, std::string_view ground, bool isSelected) {
    labelName->SetText(name);
    imgIcon->SetSpriteName(ground);
    objSelected->SetActive(isSelected);
}
