#pragma once

#include "engine/base/Geometry.h"

namespace Core::Math {

// The control points of a curved flight. `t` is not clamped.
struct Bezier {
    Vec3 GetPointAtTime(float t) const { return ::Bezier(p0, p1, p2, p3, t); }

    // The quadratic curve over the first three points.
    Vec3 GetPoint(float t) const { return p0 * ((1 - t) * (1 - t)) + p1 * (2 * t * (1 - t)) + p2 * (t * t); }

    Vec3 p0{}, p1{}, p2{}, p3{};
};

}  // namespace Core::Math
