#pragma once

#include "engine/scene/Node.h"
#include "net/records/Guild.h"

class Label;
class Sprite;

// What every row of a top list shows: the place, with a laurel and a ground of their own for the first three, and a
// guild's arms.
class RankItem : public Component {
    COMPONENT(RankItem, Component)

protected:
    void SetRank(int ranking);
    void ShowEmblem(const App::Net::Guild::Emblem& emblem);

    Ref<Label> lbGuildName;

private:
    Ref<Label> lbRanking;
    Ref<Sprite> spProfileFrame, spFlagBackground, spFlagPattern, spFlagMark;
    std::vector<Ref<Node>> rankerBGList;
};
