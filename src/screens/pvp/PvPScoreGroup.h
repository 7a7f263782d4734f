#pragma once

#include "engine/scene/Node.h"

class Grid;

// A member of a side in a duel: a lantern, lit while they stand.
class PvPScorePoint : public Component {
    COMPONENT(PvPScorePoint, Component)

    void SetData(bool live);

private:
    Ref<Node> liveObj, deadObj;
};

// The lanterns of both sides. Those of the fallen stand behind the others.
class PvPScoreGroup : public Component {
    COMPONENT(PvPScoreGroup, Component)

    void InitScore(int p_num, int e_num);  // how many there are
    void SetScore(int p_lives, int e_lives);

private:
    std::vector<Ref<PvPScorePoint>> playerPoints, enemyPoints;
    Ref<Grid> playerGrid, enemyGrid;
};
