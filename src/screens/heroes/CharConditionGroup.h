#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;
class UnitFigure;

// Who is not here yet, and when that will change.
class CharConditionGroup : public Component {
    COMPONENT(CharConditionGroup, Component)

    // `format` may hold the condition as {0}; empty: the condition alone.
    void SetData(int idx, std::string_view format = {});
    void SetLabel(int idx, std::string_view format = {});

private:
    Ref<Sprite> characterImage, characterSmallImage;
    Ref<UnitFigure> characterFigure;
    Ref<Label> labelCondition;
};
