#pragma once

#include "screens/main/cards/BaseCharItem.h"

// The helper's card: besides the rest, what his quest pays and when, and a bubble that asks beginners to level him.
class HelperItem : public BaseCharItem {
    COMPONENT(HelperItem, BaseCharItem)

    void Init(int charIdx) override;
    void SetDisplay() override;
    void ProcessBar(float process, float CoolTime, bool isReward);

    Ref<Sprite> front;
    Ref<Label> boxLabel;
    Ref<Node> coinCoolTimeObject, coinPivot, tipObject;
    Ref<Label> tipLable;

private:
    void OnFrame() override;
    void OnDestroy() override;
    void AllocateCoinEffect();
    void SetHelperBubble();
    void StepBubble();

    Lease<Node> coinEffect;
    bool isDisplay = false;  // the quest's text was filled once
    float HelperBubbleDeltaTime = 0;
    int tipLabelNum = 0;
};
