#pragma once

#include "engine/scene/Node.h"

class Sprite;

// The face of a hero who is at home and free to go.
class MissionRemainingCharacterListItem : public Component {
    COMPONENT(MissionRemainingCharacterListItem, Component)

    // All of them, in the grid of a group that hides when nobody is left.
    static void ShowAll(const Ref<Node>& group, const Ref<Node>& grid);

    void SetData(int idx);

private:
    Ref<Sprite> icon;
};
