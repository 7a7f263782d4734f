#pragma once

#include <string>
#include <vector>

#include "engine/scene/Node.h"

class AssetLabel;
class Label;

// The player's guild, their place in it, and what they did for it this week.
class AccountGuildInfoGroup : public Component {
    COMPONENT(AccountGuildInfoGroup, Component)

    void SetData();
    void SetGuildGold(const std::string& value);

private:
    Ref<Label> labelGuildName, labelGuildMembership, labelGuildGold;
    std::vector<Ref<AssetLabel>> candies;
    std::vector<Ref<Node>> crowns;  // the master's and the deputy's
};
