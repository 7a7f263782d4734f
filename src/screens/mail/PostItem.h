#pragma once

#include "engine/scene/Node.h"
#include "net/operations/Mail.h"

class Label;
class RewardInfoItem;
class Sprite;

// One mail in the mail box: what it says, what is in it, and what can be done with it.
class PostItem : public Component {
    COMPONENT(PostItem, Component)

    // `now` is the server's local time, from which the age is counted.
    void Init(const Ref<App::Net::InBox>& mail, LocalTime now);
    void SetData();

    // A claim of this mail alone was granted.
    void InboxReq(const App::Net::InBoxAccept::Ack& ack);

private:
    void SetText();
    void SetRewardInfo();
    void ClickGetRewardBtn();
    void ClickGoRaid();

    Ref<App::Net::InBox> box;
    LocalTime now;
    Ref<Node> rewardGroup, GOPresentNone, GOPresent, GOGotPresent, GORaid, GOClaimBtn, GORaidBtn;
    Ref<Label> LBTime, LBTitle, LBContents, LBSender, labelItems;
    Ref<RewardInfoItem> first;                 // of what is in it: the stamp's picture
    Ref<Sprite> sprIcon, sprOpenIcon;          // a present or a box, before and after it was taken
    Ref<Sprite> sprCharIcon, sprCharOpenIcon;  // the same for a mail with a portrait
};
