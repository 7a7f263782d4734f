#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CAccountLv.h"

class Label;

// What one party level gives. The party's own level stands out.
class AccountLevelInfoItem : public Component {
    COMPONENT(AccountLevelInfoItem, Component)

    void SetData(TBL::Data::CAccountLv level, bool isSelected);

private:
    void SetSelect(bool isSelected);

    Ref<Node> uncheckedBG, checkedBG;
    Ref<Label> labelPartyLv, labelReborn, labelBox, labelChar;
};
