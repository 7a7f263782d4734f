#pragma once

#include "engine/scene/Node.h"

class Figure;

// A unit on a small stage, dressed and armed as it stands in battle; one that the player lacks in its first clothes.
class UnitFigure : public Component {
    COMPONENT(UnitFigure, Component)

    void Show(int unit);
    const Ref<Figure>& Body() const { return body; }

private:
    Ref<Figure> body;
    int shown = 0;
};
