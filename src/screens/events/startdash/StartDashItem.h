#pragma once

#include "engine/scene/Node.h"
#include "model/rules/StartDashSteps.h"

class Label;
class Sprite;

// A goal on the road: its lantern burns once the stage was reached.
class StartDashItem : public Component {
    COMPONENT(StartDashItem, Component)

    void SetData(const App::Data::StartDashSteps::Step& shown, bool isNext);

private:
    void OnClickGet();
    void OnClickInfo();

    Ref<Node> objFocus, objLampOff, objLampOn, buttonInfo, buttonGet, objWait, objComplete;
    Ref<Sprite> iconReward;
    Ref<Label> labelStage, labelTitle, labelReward, labelWait;
    TBL::Data::CStartDash row;
};
