#pragma once

#include "engine/scene/Node.h"

class Animator;
class Label;
class Progress;
class Sprite;

// One quest of the day: what to do, how far it is, its present, and the button that fits its state.
class DailyQuestItem : public Component {
    COMPONENT(DailyQuestItem, Component)
    enum ITEM_STATE { REWARD_RECEIVE, REWARD_ADS, REWARD_DURNING, REWARD_COMPLETE };

    static ITEM_STATE StateOf(int quest);

    // Just claimed, it gets its stamp before the player's eyes.
    void SetData(int quest, bool isJustClaimed = false);

private:
    struct RewardInfo {
        RECORD(RewardInfo)
        Ref<Sprite> icon;
        Ref<Label> labelCount;
    };

    void GetReward();
    void OnClickedImmediately();

    int idx = 0;
    Ref<Node> buttonReceive, buttonImmediately, buttonDurning, buttonComplete, notiComplete, notiAds, goComplete;
    Ref<Label> labelDesc, labelProgress;
    Ref<Progress> progressBar;
    RewardInfo rewardItems;
    Ref<Animator> aniComplete;
};
