#pragma once

#include "screens/lobbies/FighterCard.h"

// A fighter of the guild's raid. Who still waits on the bench shows a place in the line, and lets no rage out.
class RaidCharItem : public FighterCard {
    COMPONENT(RaidCharItem, FighterCard)

    void Init(const Ref<App::UI::Unit>& shown, bool fights, int subOrder);
    void BattleEnterPC(int charIdx);

private:
    bool IsFighting() const override { return isMain; }
    void ShowPlace();

    Ref<Node> battleGrp, subCharGrp, subFaceIconGrp, subGradeGrp, orderGrp;
    Ref<Sprite> subIcon;
    Ref<Label> labelSubGrade, labelOrder, labelSubIconOrder;
    bool isMain = true;
};
