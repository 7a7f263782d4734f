#pragma once

#include "engine/scene/Node.h"

class Label;

// What a party's power is made of, in a small window beside it.
class MissionPanelPartyEditGroupStatInfo : public Component {
    COMPONENT(MissionPanelPartyEditGroupStatInfo, Component)

    void Show(const std::vector<std::string>& strings);
    void Hide() { GetNode()->SetActive(false); }

private:
    Ref<Node> btnClose;
    std::vector<Ref<Label>> labels;
};
