#pragma once

#include <string>

#include "tables/rows/CPlanet.h"

// What a screen would show of one planet.
struct PlanetUIData {
    bool isEarth = false;
    std::string name;
    std::string planetIcon;
    std::string descText;
    bool isLocked = false;
    std::string lockDescription;
    TBL::Data::CPlanet tableData;
};
