#pragma once

#include "engine/scene/Node.h"

class GuildMasterShopItem;
class ScrollView;

// What the guild's gold buys for every member.
class GuildShopMasterList : public Component {
    COMPONENT(GuildShopMasterList, Component)

    void Init();
    void RefreshMastShopList();  // prices, counts and who may buy

private:
    Ref<ScrollView> itemScrollView;
    Ref<Node> itemGrid;
    std::vector<Ref<GuildMasterShopItem>> items;
};
