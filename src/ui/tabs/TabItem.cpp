#include "ui/tabs/TabItem.h"

#include "engine/draw/Label.h"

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
    for (int i = 0; i < std::ssize(iconList); ++i) iconList[i]->SetActive(i == idx);
}
