#pragma once

#include "engine/scene/Node.h"

class GuildTalk;
class Label;

// The side panel of a member: the ways into the guild, the player's ore of this season, and the talk.
class GuildChatingPanelMemberGroup : public Component {
    COMPONENT(GuildChatingPanelMemberGroup, Component)

    void Init();
    void SetCandyInfo();
    // The red dots; true while one of them calls for the guild.
    bool UpdateNotifiedInfo();

    Ref<GuildTalk> talk;

private:
    void OnCreate() override;
    void SetRaidNotified();
    void ClickMsgBtn();

    Ref<Node> buttonGuildInfo, buttonMission, buttonRaid, buttonMsg, buttonCandyInfo;
    Ref<Node> notifiedDonationObj, raidNotifiedObj, missionNotifiedObj;
    std::vector<Ref<Label>> candies;  // by the rows of GuildCandy
};
