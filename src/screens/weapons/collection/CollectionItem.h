#pragma once

#include <string>

#include "engine/scene/Node.h"

class Label;

// One power that the collection gives, or a free line.
class CollectionItem : public Component {
    COMPONENT(CollectionItem, Component)

    void SetData(const std::string& titleKey, const std::string& statValue);
    void Clear();

private:
    Ref<Node> Bg;
    Ref<Label> labelTitle, labelInfo;
};
