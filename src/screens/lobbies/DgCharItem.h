#pragma once

#include "screens/lobbies/RageCard.h"

class Label;

// A fighter in a dungeon. It also stands on the main screen's cards, and sleeps there.
class DgCharItem : public RageCard {
    COMPONENT(DgCharItem, RageCard)

    void DeadPc();

private:
    void ShowUnit() override;
    void SetCharing(bool isAble) override;
    bool IsFighting() const override;

    Ref<Node> faceGrp;
    Ref<Label> gradeLabel;
    Ref<Sprite> icon;
};
