#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;

// A slot with a face, its grade and its place in a row.
class CharIconItem : public Component {
    COMPONENT(CharIconItem, Component)

    void SetEmpty();
    // The player's unit in what it wears; 0 empties the slot.
    void Init(int charIdx);
    // Anybody's, of that grade.
    void Init(int charIdx, int charGrade);
    void RemoveCollider();

    int itemOrder = -1;  // -1: none is shown

private:
    void Show(const std::string& icon, int grade);

    Ref<Node> GOFaceIconGrp, GOGradeGrp, GOOrderGrp, GOSelectAniGrp, GOButtonGrp;
    Ref<Sprite> SPCharterIcon;
    Ref<Label> LBGrade, LBOrder;
};
