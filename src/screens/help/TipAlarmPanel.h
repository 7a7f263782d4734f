#pragma once

#include "engine/scene/Node.h"
#include "tables/rows/CTutorial.h"

class DrawPanel;
class Label;
class MoveTween;
class Sprite;

// The lesson at hand, in one line across the top that goes by itself; a long one runs through. No screen hosts it;
// a host calls Init with its scene, and on each stage CheckTipAlarm, then ShowTipAlarm.
class TipAlarmPanel : public Component {
    COMPONENT(TipAlarmPanel, Component)

    // Hides the line and chooses the lesson.
    void Init();
    // Whether it wants to be told at this stage.
    bool CheckTipAlarm();
    void ShowTipAlarm();

private:
    void OnPhysics() override;
    void SetTutorialByMapID();
    void GetCurrentIndex();
    void SetData();
    void MoveText(float way);
    void HideTipAlarm();

    Ref<Sprite> rewardShopIcon, rewardCommonIcon, rewardCharIcon;
    Ref<Label> rewardLabel, rewardLabel_2;  // one follows the other
    Ref<DrawPanel> textClipPanel;
    Ref<MoveTween> tweenAni;
    float TextMoveSpeed = 2;  // a second
    float VisibleTime = 10;

    std::vector<TBL::Data::CTutorial> checktutoList;  // the nearest goal first
    TBL::Data::CTutorial tutorialTableInfo;           // the lesson at hand, if there is one
    int alarmPreStage = 0;
    bool isVisible = false;
    bool isTextAniPlay = false;
    float deltaTime = 0;
};
