#pragma once

#include "engine/scene/Node.h"
#include "net/operations/Guilds.h"

class Label;
class Sprite;

// A guild that one may join. A tap shows who is in it.
class GuildJoinListItem : public Component {
    COMPONENT(GuildJoinListItem, Component)

    void Init(const App::Net::GuildList::Item& item);
    // Asks for a guild, and shows it.
    static void Open(int64_t gid);

private:
    void CallDetailInfo() { Open(gid); }

    Ref<Sprite> SPFlagBg, SPPattern, SPMark;
    Ref<Label> LBGulidName, LBLevelType, LBLockType, LBCapacity, LBTotalStage;
    int64_t gid = 0;
};
