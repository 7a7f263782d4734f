/*
 * Cuts a template down to the item of its own type, then draws the states it is handed without
 * storing them. Init must run before the states are set, as it fetches the tween that SetTap
 * plays. Without a matching item the menu still slides and the effect still switches.
 */
#include "ui/tabs/TabSet.h"

#include "engine/draw/Label.h"
#include "engine/motion/tween/TweenKinds.h"
#include "ui/helpers/WordStyle.h"
#include "ui/tabs/TabItem.h"

DESCRIBE(TabSet) {
    FIELD(menuGroup, effectGroup);
}

void TabSet::Init(App::Enum::UI_TAB_TYPE tap_type, bool is_enabled, bool is_alarm) {
    type = tap_type;
    KeepOwnItem();
    slide = menuGroup->Get<MoveTween>();
    SetTap(is_enabled ? TabState::Enabled : TabState::Disabled,
           is_alarm ? AlarmState::Notified : AlarmState::Unnotified);
}

void TabSet::KeepOwnItem() {
    // If two items had this type, both would stay and curItem would be the last one found.
    for (const Ref<TabItem>& item : GetNode()->GetAllBelow<TabItem>()) {
        if (item->type == type) {
            item->GetNode()->SetActive(true);
            curItem = item;
        } else {
            item->GetNode()->Destroy();
        }
    }
}

void TabSet::ShowWords(bool chosen) {
    if (!curItem) return;
    for (const Ref<Label>& word : curItem->GetNode()->GetAllBelow<Label>())
        Util::ChangeStyle(word, chosen ? "tab" : "tab-off");
}

void TabSet::SetTap(TabState state, AlarmState a_state) {
    if (curItem) {
        curItem->SetAlarm(a_state == AlarmState::Notified);
        curItem->GetNode()->SetActive(true);
    }
    effectGroup->SetActive(state == TabState::Enabled);
    // None updates alarm and effect but leaves the slide and the words as they were.
    if (state == TabState::None) return;
    slide->Play(state == TabState::Enabled);
    ShowWords(state == TabState::Enabled);
}

void TabSet::SetTap(std::string_view subLabelText) {
    if (curItem) curItem->SetSubLabel(subLabelText);
}

void TabSet::SetIcon(int idx) {
    if (curItem) curItem->SetIcon(idx);
}
