/*
 * One tab of the list, whose look comes from SetData while SetNoti switches its dot on its own, in
 * either order.
 */
#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// An entry in the event window's list.
class EventTabItem : public Component {
    COMPONENT(EventTabItem, Component)

    void SetData(const std::string& name, std::string_view ground, bool isSelected);
    void SetNoti(bool shown) { objNoti->SetActive(shown); }

private:
    Ref<Node> objSelected, objNoti;
    Ref<Sprite> imgIcon;
    Ref<Label> labelName;
};
