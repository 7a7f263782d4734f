#pragma once

#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"

class Label;
class Sprite;

// The moment of light after a new grade: the old number, a flash, the new one. A touch ends it.
class GradeUpResultGroup : public Component {
    COMPONENT(GradeUpResultGroup, Component)

    void Init(int charIdx, int gradeBefore);

private:
    void OnCompleteOpenAnimation();
    void OnCompleteBlinkAnimation();
    void OnCompleteContracting();
    void OnCompleteCloseAnimation();
    Routine CloseLater();

    Ref<Node> blinkWhiteObj, contractingWhiteObj, fadingWhiteObj, arrowObj, buttonBackground;
    Ref<Sprite> characterImage;
    Ref<Label> labelLevel;
    float showTime = 1.5f;  // seconds from its opening to its closing
    int level = 0;
};
