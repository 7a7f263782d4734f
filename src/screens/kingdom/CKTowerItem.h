#pragma once

#include "engine/scene/Node.h"

class DrawPanel;
class Label;

// A storey of the tower: done, ours, still dark, or the roof.
class CKTowerItem : public Component {
    COMPONENT(CKTowerItem, Component)
    enum class State { Invalid, LastTop, Available, Current, Cleared };

    static State StateOf(int stage);

    void SetData(int target);
    // Lower storeys lie over higher ones.
    void SetPanel(const DrawPanel& column, int place);
    void SetSelectedObj(int target);
    int Stage() const { return stage; }

    Handler<int> onClick;  // not for the roof

private:
    void OnClickButton();

    Ref<Node> clearedGroup, currentGroup, availableGroup, lastTopGroup, normalBg, firstBg, lastBg, selectedObj, button,
        floorSign;
    Ref<DrawPanel> bgPanel;
    Ref<Label> labelFloor;
    State state = State::Invalid;
    int stage = 0;
};
