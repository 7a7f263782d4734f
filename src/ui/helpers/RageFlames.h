#pragma once

#include "engine/draw/Sprite.h"

namespace Util {

// Fills the flames of the charges that the party has, and the next one by the gauge in per cent. `lights` shine on full
// ones.
inline void ShowFlames(const std::vector<Ref<Sprite>>& flames, int charges, float gauge,
                       const std::vector<Ref<Node>>& lights = {}) {
    for (int i = 0; i < std::ssize(flames); ++i) flames[i]->SetFill(i < charges ? 1 : i == charges ? gauge / 100 : 0);
    for (int i = 0; i < std::ssize(lights); ++i) lights[i]->SetActive(i < charges);
}

}  // namespace Util
