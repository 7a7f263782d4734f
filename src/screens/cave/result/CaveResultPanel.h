#pragma once

#include "net/records/RewardList.h"
#include "ui/panels/base/TSBasePanel.h"

class DamageRankContainer;
class Label;
class ScrollView;

// After a run through the caves: how far and how long, who ran farthest, and what was found. Opened with a CaveResult.
class CaveResultPanel : public TSBasePanel {
    COMPONENT(CaveResultPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;
    const Ref<DamageRankContainer>& GetDistanceRankContainer() const { return distanceRankContainer; }

private:
    void ShowRun(float distance, int playTime);
    void ShowRewards(const App::Net::RewardList& rewards);
    void OnClickedClose();
    void OnAnimEventDamageMeter1() { PlayRow(0); }
    void OnAnimEventDamageMeter2() { PlayRow(1); }
    void OnAnimEventDamageMeter3() { PlayRow(2); }
    void OnAnimEventDamageMeter4() { PlayRow(3); }
    void PlayRow(int place);

    Ref<DamageRankContainer> distanceRankContainer;
    Ref<ScrollView> scrollView;
    Ref<Node> itemTable, objEmpty, scrollObj, objBestScore, buttonClose, useBooster;
    Ref<Label> labelDistance, labelBestDistance, labelTime;
};
