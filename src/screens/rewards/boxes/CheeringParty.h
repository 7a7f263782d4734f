#pragma once

#include <vector>

#include "engine/scene/Component.h"

class UnitFigure;

// The party beside a box that is opened: it waits, cheers while things jump out, and dances once all are there.
class CheeringParty : public Component {
    COMPONENT(CheeringParty, Component)

    // Puts the party and its helper on the places, and has them wait. Whoever has just joined is on stage.
    void Gather(int newHero);
    void Cheer();
    void Dance();

private:
    std::vector<Ref<UnitFigure>> places;
    std::vector<int> party;
};
