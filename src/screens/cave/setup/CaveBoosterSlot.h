#pragma once

#include "engine/scene/Node.h"

class Sprite;

// A booster for the next run: dark until it is bought.
class CaveBoosterSlot : public Component {
    COMPONENT(CaveBoosterSlot, Component)

    void Init(int idx, bool isOwned, std::function<void()> onClick);

private:
    Ref<Sprite> picture;
    Ref<Node> owned, shine;
};
