#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// On to the next stage, or into a lost one again: by itself in five seconds, at once with a touch.
class DgForkNextItemBase : public Component {
    COMPONENT(DgForkNextItemBase, Component)

    void NextAutoTime(bool isLost);

private:
    Routine NextTime();
    void ShowPulse(bool isStrong);
    void ClickNextBtn();

    Ref<Node> GOCounterGrp;
    Ref<Label> labelNext, LBNumber;
    Ref<Sprite> SPBg;
    Routine counting;
};
