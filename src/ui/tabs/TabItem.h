#pragma once

#include "core/enums/UI_TAB_TYPE.h"
#include "engine/scene/Node.h"

// The word, red dot and icons of one kind of tab, inside a tab set.
class TabItem : public Component {
    COMPONENT(TabItem, Component)

    void SetAlarm(bool is_notificated);
    void SetSubLabel(std::string_view txt);
    // An index outside the list hides them all.
    void SetIcon(int idx);

    App::Enum::UI_TAB_TYPE type = App::Enum::UI_TAB_TYPE::Invalid;
    Ref<Node> alarmGroup, subLabel;
    std::vector<Ref<Node>> iconList;
};
