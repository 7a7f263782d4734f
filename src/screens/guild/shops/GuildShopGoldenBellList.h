#pragma once

#include "engine/scene/Node.h"

class ScrollView;

// The golden bells in the guild's home.
class GuildShopGoldenBellList : public Component {
    COMPONENT(GuildShopGoldenBellList, Component)

    void Init();     // from the first bell on
    void Refresh();  // where it stands

private:
    Ref<ScrollView> itemScrollView;
    Ref<Node> itemGrid;
};
