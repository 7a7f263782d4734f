#pragma once

#include "core/enums/UI_TAB_TYPE.h"
#include "engine/scene/Node.h"

class TabItem;
class Tween;

enum class TabState { None, Enabled, Disabled };
enum class AlarmState { None, Notified, Unnotified };

// The look of a tab: of all items in its template it keeps the one of its kind, and slides and tints it when chosen.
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
    void BuildTweens();

    std::vector<Ref<Tween>> tweens;
    Ref<TabItem> curItem;
};
