#pragma once

#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

// The named ways from 0 to 1.
enum class Ease {
    LINEAR,
    IN_QUAD,
    OUT_QUAD,
    IN_OUT_QUAD,
    IN_CUBIC,
    OUT_CUBIC,
    IN_OUT_CUBIC,
    IN_QUINT,
    OUT_QUINT,
    IN_SINE,
    OUT_SINE,
    IN_OUT_SINE,
    IN_EXPO,
    OUT_EXPO,
    IN_CIRC,
    OUT_CIRC,
    IN_BACK,
    OUT_BACK,
    OUT_ELASTIC,
    OUT_BOUNCE,
};

// How a tween or a key gets from its start to its end: an Ease, or straight lines through points.
class Curve {
public:
    Curve(Ease ease = Ease::LINEAR) : ease(ease) {}
    // Points (time, value) in rising time, both usually from 0 to 1.
    explicit Curve(std::vector<Vec2> points) : points(std::move(points)) {}

    // As templates write it: "linear", "in", "outBack" ..., or points "0 0, 0.6 1.1, 1 1". Throws on anything else.
    static Curve Parse(std::string_view text);

    // The share of the way that is done at a share of the time (clamped to 0..1). May overshoot.
    float At(float time) const;

private:
    Ease ease = Ease::LINEAR;
    std::vector<Vec2> points;
};

inline void ParseValue(std::string_view text, Curve& curve) {
    curve = Curve::Parse(text);
}

// Exactly `from` at 0 and exactly `to` at 1; goes on beyond both.
template <class Value>
Value Between(const Value& from, const Value& to, float share) {
    return share == 1 ? to : from + (to - from) * share;
}
