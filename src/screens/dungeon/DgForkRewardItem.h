#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// A way through the dungeon, and the weapon at its end. The whole card is the choice.
class DgForkRewardItem : public Component {
    COMPONENT(DgForkRewardItem, Component)

    void Init(int way, int armIdx, Handler<int> chosen);

private:
    void ClickForkNextBtn() { onChoose(route); }

    Ref<Sprite> SPGradeBg, SPAura, SPIcon;
    Ref<Label> LBGradeName, LBCount;
    int route = 0;
    Handler<int> onChoose;
};
