#pragma once

#include "engine/scene/Node.h"
#include "net/records/Guild.h"

class Label;
class Sprite;

// What every row of a guild's member shows: the place, with a laurel and a ground of their own for the first three, the
// face, the level, the name and the grade. Its template holds a UI/Kit2/Person.
class GuildMemberRow : public Component {
    COMPONENT(GuildMemberRow, Component)

protected:
    void SetMember(const Ref<App::Net::Guild::Join>& member, int place);  // from 1

    Ref<App::Net::Guild::Join> item;

private:
    std::vector<Ref<Node>> RankerBGList, crowns;  // crowns: the master's, the officers'
    Ref<Sprite> SPProfileFrame, SPProfileIcon;
    Ref<Label> LBRank, LBLevel, LBName, LBGrade;
};
