#pragma once

#include "net/records/RewardList.h"
#include "ui/panels/base/TSBasePanel.h"

class DamageRankContainer;
class Label;
class ScrollView;

// A shift in the mine is over: how deep, how long, thanks to whom and for what. With mine fever a ticket pays it all
// once more. It is the way home, which it takes by itself after a while.
class MineDefenseResultPanel : public TSBasePanel {
    COMPONENT(MineDefenseResultPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;
    void ExitPanel();

private:
    void OnAnimEventDamageMeter1() { PlayKills(0); }
    void OnAnimEventDamageMeter2() { PlayKills(1); }
    void OnAnimEventDamageMeter3() { PlayKills(2); }
    void OnAnimEventDamageMeter4() { PlayKills(3); }
    void OnAnimEventDamageMeter5() { PlayKills(4); }
    void OnAnimEventDamageMeter6() { PlayKills(5); }
    void PlayKills(int place);

    void SetRecord();
    void SetOneMore();
    void SetReward();
    void BeginCountdown();

    void OnClickOneMore();
    void OnClickDisabled();
    void ReqObtainItem();

    Ref<DamageRankContainer> damageRankContainer;
    Ref<Node> buttonClose, buttonOneMore, buttonDisable, objEmpty, periodObj, oneMoreObj, oneMoreDisable, scrollObj,
        progressObj, itemTable, objBestScore;
    Ref<Label> labelLastWave, labelLastPlayTime, labelBestScore, labelOneMoreRewardDisable;
    Ref<ScrollView> scrollView;

    int lastWave = 0;
    App::Net::RewardList rewards;
};
