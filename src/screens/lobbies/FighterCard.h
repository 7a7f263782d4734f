#pragma once

#include "screens/lobbies/RageCard.h"

class Label;

// A RageCard as a small standing card, out of which the face rises while there is a flame.
class FighterCard : public RageCard {
    COMPONENT(FighterCard, RageCard)

    void DeadPc(int charIdx);

protected:
    void ShowUnit() override;
    void SetCharing(bool isAble) override;
    virtual std::string IconOf(bool isDead) const;  // as dressed
    virtual Color ActiveLook() const;

    void SetDeadState();
    float FaceHeight() const;
    void MoveFace(float from, float to);

private:
    Ref<Node> faceGrp, gradeGrp, bgGrp;
    Ref<Sprite> icon, background;
    Ref<Label> labelGrade;
};
