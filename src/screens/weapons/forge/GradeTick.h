#pragma once

#include "engine/scene/Node.h"

class Sprite;

// A grade to tick for salvage: grey, and not to be ticked, while the hero has no weapon of it.
class GradeTick : public Component {
    COMPONENT(GradeTick, Component)

    void SetOffered(bool isOffered);
    bool IsOffered() const { return isOffered; }
    // Only an offered one takes a tick.
    void SetSelected(bool isSelected) { iconCheck->SetActive(isOffered && isSelected); }
    bool Selected() const { return iconCheck->IsActive(); }

    int realGrade = 1;

private:
    Ref<Sprite> iconGrade;
    Ref<Node> iconCheck;
    bool isOffered = false;
};
