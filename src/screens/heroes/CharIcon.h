#pragma once

#include "engine/scene/Node.h"

class CharacterListItem;

// The row of faces along a screen: the helper, one for all battle pets, and every hero. In the shop it begins with the
// box and has no helper.
class CharIcon : public Component {
    COMPONENT(CharIcon, Component)

    // Without an action a tap selects the unit on the hero screen.
    void SetListItemClickAction(const Handler<int>& action);
    // Draws each face anew.
    void RefrashIcon();
    // Draws only the dots of the faces anew.
    void SetAlarms();
    void SelectIcon(int nextIdx);
    void SetInParty(int idx);

private:
    void OnCreate() override { SetIcon(); }
    void SetIcon();

    bool isShopList = false;
    Ref<Node> itemGrid;
    std::vector<Ref<CharacterListItem>> characterItems;
    int nowIdx = 0;
};
