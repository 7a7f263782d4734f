#pragma once

#include "engine/scene/Node.h"
#include "net/operations/Events.h"
#include "screens/events/EventGroup.h"
#include "tables/rows/CCapsuleAttend.h"

class Arranger;
class CRewardItem;
class Label;
class SlotMachineItem;

// The presents of the day. Three reels say how often each of them comes; they can be spun again, for diamonds or for a
// video, until the presents are taken. Then all days to come are shown.
class OneDayEventGrp : public Component, public EventGroup {
    COMPONENT(OneDayEventGrp, Component)

    void Init(const Ref<App::Net::EventJoin::Attend>& attendInfo);
    void RefreshGrp() { SetData(); }
    void CloseEvent();  // ends a draw at once
    void UpdateAsset(App::Enum::ASSET type) override;

    // Puts the side menu's dot right.
    static void SetAttendEventNotify(bool isReward);

private:
    void OnCreate() override;
    void OnDisable() override;
    void SetPanel();
    void SetData();
    void SetSlot();
    void SetSlotBtn();
    void SetAdsBtn();
    void OnClickRewardResetBtn();
    void OnClickADRollBtn();
    void OnClickRewardPercent();
    void OnClickRewardGet();
    void Draw(bool useAds);
    void PlaySlot();
    void FinishSlotAni();
    void ShowTaken(const App::Net::RewardList& rewards);
    void SetAttendList();
    bool IsTaken() const { return attendInfo->isReward == 1; }

    Ref<Arranger> gridReward, gridSlot;
    Ref<Label> labelRewardResetCost, labelAdsCount;
    Ref<Node> goResetDisAble, buttonResetAble, goGetDisAble, buttonGet, buttonPercent, goList, goSlot, goBubble,
        goBefore, goAfter, buttonAds, objAdsDisable;
    std::vector<Ref<CRewardItem>> goEventRewardPanelList;
    std::vector<Ref<Node>> goEventRewardTextList;

    int MAX_AD_ROLL_COUNT = 5;
    std::vector<Ref<SlotMachineItem>> slots;
    Ref<App::Net::EventJoin::Attend> attendInfo;
    std::vector<TBL::Data::CCapsuleAttend> attendRewards;
    int turning = 0;  // reels
};
