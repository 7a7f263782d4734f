#pragma once

#include "engine/scene/Node.h"

class GuildTalk;

// Beside the hub's first two pages: the guild's talk, and what a member may do for or with the guild.
class GuildMainGrp : public Component {
    COMPONENT(GuildMainGrp, Component)

    void SetData();
    void RefreshChatList();
    void RefreshChatIcon();
    void ResetChating();

private:
    void OnClickedAllMsg();
    void OnClickSecession();
    void OnClickSetting();

    Ref<Node> buttonSetting, buttonAllMsg, buttonSecession;
    Ref<GuildTalk> talk;
};
