#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// On to the next stage: by itself in five seconds, at once with a touch.
class DgForkNextItemBase : public Component {
    COMPONENT(DgForkNextItemBase, Component)

    void NextAutoTime();

private:
    Routine NextTime();
    void ShowPulse(bool isStrong);
    void ClickNextBtn();

    Ref<Node> GOCounterGrp;
    Ref<Label> LBNumber;
    Ref<Sprite> SPBg;
    Routine counting;
};
