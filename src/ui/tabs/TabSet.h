#pragma once

#include "core/enums/UI_TAB_TYPE.h"
#include "engine/scene/Node.h"

class TabItem;
class MoveTween;

enum class TabState { None, Enabled, Disabled };
enum class AlarmState { None, Notified, Unnotified };

// The look of a tab: of all items in its template it keeps the one of its kind, and lifts it when
// chosen, with its words in dark ink.
class TabSet : public Component {
    COMPONENT(TabSet, Component)

    void Init(App::Enum::UI_TAB_TYPE tap_type, bool is_enabled, bool is_alarm);
    void SetTap(TabState state, AlarmState a_state);
    void SetTap(std::string_view subLabelText);
    void SetIcon(int idx);

    Ref<Node> menuGroup, effectGroup;
    App::Enum::UI_TAB_TYPE type = App::Enum::UI_TAB_TYPE::Invalid;

private:
    void KeepOwnItem();
    void ShowWords(bool chosen);

    Ref<MoveTween> slide;
    Ref<TabItem> curItem;
};
