/*
 * Remembers whether one tab button is chosen and alarmed, and hands both states to a TabSet that
 * the first InitFrom builds from a template. Before that, SetTap and SetAlarm only store their
 * state, which InitFrom then overwrites. A lock has to be set after InitFrom, as that hides the
 * locked group.
 */
#include "ui/tabs/TabContainer.h"

#include "engine/content/Template.h"
#include "engine/draw/Label.h"

DESCRIBE(TabContainer) {
    FIELD(type, isHeardInFront);
    OPTIONAL_FIELD(lockedGroup, labelLocked);
}

void TabContainer::InitFrom(std::string_view path, bool is_enabled, bool is_alarm) {
    if (type == App::Enum::UI_TAB_TYPE::Invalid) return;
    curState = is_enabled ? TabState::Enabled : TabState::Disabled;
    curAlarmState = is_alarm ? AlarmState::Notified : AlarmState::Unnotified;
    // Once the tab set exists, a later path is ignored and only the states are drawn.
    if (tap) {
        tap->SetTap(curState, curAlarmState);
    } else {
        tap = Instantiate(path, GetNode())->Get<TabSet>();
        tap->GetNode()->SetAsFirstSibling();  // the lock lies over it
        tap->Init(type, is_enabled, is_alarm);
    }
    if (lockedGroup) lockedGroup->SetActive(false);
}

void TabContainer::SetTap(bool is_enabled) {
    const TabState state = is_enabled ? TabState::Enabled : TabState::Disabled;
    // std::exchange yields the old state, so a repeated call draws nothing.
    if (std::exchange(curState, state) != state && tap) tap->SetTap(curState, curAlarmState);
}

void TabContainer::SetAlarm(bool is_alarm) {
    const AlarmState state = is_alarm ? AlarmState::Notified : AlarmState::Unnotified;
    if (std::exchange(curAlarmState, state) != state && tap) tap->SetTap(curState, curAlarmState);
}

void TabContainer::SetSubLabel(std::string_view msg) {
    if (tap) tap->SetTap(msg);
}

void TabContainer::SetIcon(int idx) {
    if (tap) tap->SetIcon(idx);
}

void TabContainer::SetLocked(bool is_locked, std::string_view text) {
    if (!lockedGroup) return;
    lockedGroup->SetActive(is_locked);
    if (labelLocked) labelLocked->SetText(text);
}
