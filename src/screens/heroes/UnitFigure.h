#pragma once

#include "engine/scene/Node.h"

class Figure;

// A unit on a small stage, dressed and armed as it stands in battle; one that the player lacks in its first clothes.
// The places are made for most heroes: whoever is taller is drawn smaller.
class UnitFigure : public Component {
    COMPONENT(UnitFigure, Component)

    void OnCreate() override;
    void Show(int unit);
    const Ref<Figure>& Body() const { return body; }

private:
    Ref<Figure> body;
    Vec3 scale;
    int shown = 0;
};
