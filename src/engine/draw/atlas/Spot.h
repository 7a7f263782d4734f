#pragma once

#include "engine/base/Geometry.h"

// Where something stands on a sheet of the atlas: the corners in shares of the sheet's texture, from its upper left.
struct Spot {
    int sheet = 0;  // 0: nowhere, there is nothing to draw
    Vec2 from, to;
};
