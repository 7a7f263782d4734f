#pragma once

#include "engine/scene/Node.h"

class CharIcon;
class MoveTween;

// The back room of the shop: whose it is, the faces to choose another, and the way back.
class CharWeaponShopList : public Component {
    COMPONENT(CharWeaponShopList, Component)

    void Init(int charIdx);
    // Draws the offers anew, in their places.
    void RefrashItems();
    void SetButtonBackActive(bool on);
    int NowCharIdx() const { return nowCharIdx; }

private:
    void ShowCondition(bool isEmpty);
    void Choose(int charIdx);
    void ClickBack();

    Ref<Node> buttonBack, characterSelector;
    Ref<CharIcon> icons;
    int nowCharIdx = 0;
};
