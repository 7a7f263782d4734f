#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// Boxes of one kind, among the rewards of several runs.
class DgClearBoxItem : public Component {
    COMPONENT(DgClearBoxItem, Component)
    void Init(int box, int count);

private:
    Ref<Sprite> SPIconBox;
    Ref<Label> LBNum;
};
