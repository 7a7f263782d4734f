#pragma once

#include "engine/scene/Node.h"
#include "screens/lobbies/BossFigure.h"

class Grid;
class Label;
class ScrollView;
class Sprite;
class Tween;

// A floor of the tower in detail: its boss, and whose weapons of which grades its capsules hold.
class CKInfoPanelDetailGroup : public Component {
    COMPONENT(CKInfoPanelDetailGroup, Component)

    void SetData(int floor);

private:
    void OnClickButtonDetail();

    std::vector<Ref<Tween>> openTweens;
    Ref<Label> labelTitle, labelName, labelMonsterInfo;
    Ref<Node> monsterPivot, buttonDetail;
    Ref<ScrollView> faceScrollView;
    Ref<Grid> faceThumbnailGrid, gradeIconGrid;
    std::vector<Ref<Sprite>> gradeIcons;

    int stage = 0;
    BossFigure boss;
};
