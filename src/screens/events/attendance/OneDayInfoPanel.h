#pragma once

#include "engine/scene/Node.h"
#include "net/operations/Events.h"

class Label;
class OneDayInfoItem;
class ZYUIWrapContent;

// All days of the attendance, from the present one on; shown once today's presents were taken.
class OneDayInfoPanel : public Component {
    COMPONENT(OneDayInfoPanel, Component)

    void Init(const Ref<App::Net::EventJoin::Attend>& data);
    void SetBubble(int rewardGrp);  // what Glimmick says, beside the reels too

private:
    void SetRewards(int rewardGroup, int standardValue);
    void OnInitializeItem(OneDayInfoItem& row, int index);

    Ref<ZYUIWrapContent> wrap;
    Ref<Label> labelBubble;

    Ref<App::Net::EventJoin::Attend> attendInfo;
    std::vector<int> days;  // in the order shown
    int nowGroup = 0;
};
