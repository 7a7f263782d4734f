#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// A hero in the list of a party popup: ticked or not, the helper, or not met yet.
class DgPartyListItem : public Component {
    COMPONENT(DgPartyListItem, Component)

    void Init(int charIdx, bool isInParty);
    void SetInParty(bool on);
    int Index() const { return nowIdx; }

    Handler<DgPartyListItem&> onTouch;  // for an owned hero

private:
    void ClickInPartyBtn();

    Ref<Sprite> charIcon;
    Ref<Label> charGrade;
    Ref<Node> gradeGrp, checkOn, penguin, unOwned;
    int nowIdx = 0;
};
