/*
 * Passes alarm, sub label and icon on to the nodes of one item; an absent alarm group or sub label
 * is skipped.
 */
#include "ui/tabs/TabItem.h"

#include "engine/draw/Label.h"
#include "ui/helpers/ShowOnly.h"

DESCRIBE(TabItem) {
    FIELD(type);
    OPTIONAL_FIELD(alarmGroup, subLabel, iconList);
}

void TabItem::SetAlarm(bool is_notificated) {
    if (alarmGroup) alarmGroup->SetActive(is_notificated);
}

void TabItem::SetSubLabel(std::string_view txt) {
    if (subLabel) subLabel->Get<Label>()->SetText(txt);
}

void TabItem::SetIcon(int idx) {
    Util::ShowOnly(iconList, idx);
}
