#pragma once

#include <string>
#include <vector>

#include "engine/base/Geometry.h"
#include "model/rules/MissionUtil.h"

// What a party writes home about: its departure, each chance of a reward, and how it is getting on now.
namespace MissionDiary {

struct Line {
    std::string text;
    Color colour;
};

std::vector<Line> Of(const App::Net::SoloMission& mission, const MissionUtil::Progress& progress);

}  // namespace MissionDiary
