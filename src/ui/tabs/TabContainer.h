#pragma once

#include "ui/tabs/TabSet.h"

class Label;

// Sits on a tab button and draws what its screen decides: chosen or not, red dot, lock. The screen reads `type` of the
// clicked one and calls SetTap on all.
class TabContainer : public Component {
    COMPONENT(TabContainer, Component)

    // Sets the tab up, or draws it again. The three differ in their look: on a panel, in a popup, for battle pets.
    void Init(bool is_enabled, bool is_alarm) { InitFrom("UI/Common/TabSet", is_enabled, is_alarm); }
    void Init2(bool is_enabled, bool is_alarm) { InitFrom("UI/Common/TabSet2", is_enabled, is_alarm); }
    void Init3(bool is_enabled, bool is_alarm) { InitFrom("UI/Common/TabSet3", is_enabled, is_alarm); }

    void SetTap(bool is_enabled);
    void SetAlarm(bool is_alarm);
    void SetSubLabel(std::string_view msg);
    void SetIcon(int idx);
    void SetLocked(bool is_locked, std::string_view text);
    bool IsLocked() const { return lockedGroup && lockedGroup->IsActive(); }
    // Whether a tap on it is heard now.
    bool IsHeard() const { return !IsLocked() && (isHeardInFront || curState != TabState::Enabled); }

    App::Enum::UI_TAB_TYPE type = App::Enum::UI_TAB_TYPE::Invalid;
    bool isHeardInFront = true;
    Ref<Node> lockedGroup;
    Ref<Label> labelLocked;

private:
    void InitFrom(std::string_view path, bool is_enabled, bool is_alarm);

    TabState curState = TabState::None;
    AlarmState curAlarmState = AlarmState::None;
    Ref<TabSet> tap;
};
