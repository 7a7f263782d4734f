#pragma once

#include "engine/scene/Node.h"

class FadeTween;
class Label;
class Progress;
class Sprite;
class ZYUIPartclePlay;

// One honour: its rosette fills up step by step, and each step has its reward.
class AchiItem : public Component {
    COMPONENT(AchiItem, Component)

    // In the order in which they are listed.
    enum State { CLAIMABLE, IN_PROGRESS, COMPLETED };
    static State StateOf(int achievement);

    void Init(int achievement);
    void Refresh();
    void SetDisActiveData();

private:
    void SetRewardData();
    void SetReward();
    void OnClickGetReward();
    void CompleteReward(int achievement);
    void OnCompleteRewardAnimation();

    Ref<Node> btnOnOnj, btnOffObj, fxPivot, GOInfoGrp, GOProcessGrp, GORewardBtnGrp, GOCompletedGrp;
    Ref<Sprite> levelImage, levelImageBg, rewardIcon;
    Ref<Progress> barProgress;
    Ref<Label> labelLevel, LBTitle, LBProgress, LBRewardNumber;
    Ref<FadeTween> fxButtonGlow;  // while it is enabled, a reward was just taken
    Ref<ZYUIPartclePlay> fxCompleteAchievement;

    int idx = 0;
};
