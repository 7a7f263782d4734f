#pragma once

#include "engine/scene/Node.h"
#include "net/operations/Guilds.h"

class Label;
class Sprite;

// A guild that one may join. A tap shows who is in it.
class GuildJoinListItem : public Component {
    COMPONENT(GuildJoinListItem, Component)

    void Init(const App::Net::GuildList::Item& item);

private:
    void CallDetailInfo();

    Ref<Sprite> SPFlagBg, SPPattern, SPMark;
    Ref<Label> LBGulidName, LBLevelType, LBLockType, LBCapacity, LBTotalStage;
    int64_t gid = 0;
};
