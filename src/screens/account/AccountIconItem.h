#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CAccountLv.h"

class Label;
class Sprite;

// The badge of one party level, pale until the party gets there, with a bubble of what that level gives.
class AccountIconItem : public Component {
    COMPONENT(AccountIconItem, Component)

    void Init(TBL::Data::CAccountLv level);
    void SetActiveBubble(bool isActive) { GOBubble->SetActive(isActive); }

private:
    void OnClicked();

    Ref<Sprite> SPIcon;
    Ref<Node> GOBubble;
    Ref<Label> LBAccountLvl;
};
