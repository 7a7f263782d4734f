/*
 * Turns the text of a curve into a Curve and answers how far along it is at a given time. Parse
 * looks a name up in SHAPES, whose index is the Ease value, and otherwise reads points. At calls
 * the shape through that same table, or interpolates when there are points. It answers the ends
 * itself, so a shape like Expo need not be exactly 0 at 0.
 */
#include "engine/motion/Curve.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Error.h"
#include "engine/motion/Words.h"

namespace {

constexpr float PI = std::numbers::pi_v<float>;

float Back(float t) {
    return t * t * (2.70158f * t - 1.70158f);
}
float Circ(float t) {
    return 1 - std::sqrt(1 - t * t);
}
float Expo(float t) {
    return std::exp2(10 * (t - 1));
}
float Sine(float t) {
    return 1 - std::cos(t * PI / 2);
}
float Elastic(float t) {
    return -Expo(t) * std::sin((10 * t - 10.75f) * 2 * PI / 3);
}

template <int N>
float Power(float t) {
    float result = t;
    for (int i = 1; i < N; i++) result *= t;
    return result;
}

float Bounce(float t) {
    // The time left picks the arc: s falls from 2.75 to 0, and neighbouring arcs meet at a value
    // of 0 where s is 1, 2 and 2.5.
    float s = (1 - t) * 2.75f;
    auto arc = [s](float middle, float floor) { return 1 - (s - middle) * (s - middle) - floor; };
    return s < 1 ? arc(0, 0) : s < 2 ? arc(1.5f, 0.75f) : s < 2.5f ? arc(2.25f, 0.9375f) : arc(2.625f, 0.984375f);
}

// The shapes above start slowly; these turn one round, or use it at both ends.
template <float (*Shape)(float)>
float Out(float t) {
    return 1 - Shape(1 - t);
}

template <float (*Shape)(float)>
float InOut(float t) {
    return t < 0.5f ? Shape(2 * t) / 2 : 1 - Shape(2 - 2 * t) / 2;
}

struct NamedShape {
    std::string_view name;
    float (*shape)(float);
};

// In the order of Ease.
constexpr NamedShape SHAPES[] = {
    {"linear", Power<1>},
    {"in", Power<2>},
    {"out", Out<Power<2>>},
    {"inOut", InOut<Power<2>>},
    {"inCubic", Power<3>},
    {"outCubic", Out<Power<3>>},
    {"inOutCubic", InOut<Power<3>>},
    {"inQuint", Power<5>},
    {"outQuint", Out<Power<5>>},
    {"inSine", Sine},
    {"outSine", Out<Sine>},
    {"inOutSine", InOut<Sine>},
    {"inExpo", Expo},
    {"outExpo", Out<Expo>},
    {"inCirc", Circ},
    {"outCirc", Out<Circ>},
    {"inBack", Back},
    {"outBack", Out<Back>},
    {"outElastic", Out<Elastic>},
    {"outBounce", Out<Bounce>},
};
// Catches a missing or extra row, but not two rows in the wrong order.
static_assert(std::size(SHAPES) == size_t(Ease::OUT_BOUNCE) + 1);

}  // namespace

Curve Curve::Parse(std::string_view text) {
    for (size_t i = 0; i < std::size(SHAPES); i++)
        if (SHAPES[i].name == text) return Ease(i);

    GameError unknown("\"" + std::string(text) + "\" is neither the name of a curve nor its points");
    if (text.find(',') == text.npos) throw unknown;
    std::vector<Vec2> points;
    for (std::string_view point : Words::Of(text, ",")) {
        std::vector<float> pair = Words::Numbers(point);
        // Equal times are allowed and make a jump. Going back in time is not, since At searches
        // the points as a sorted list.
        if (pair.size() != 2 || (!points.empty() && pair[0] < points.back().x)) throw unknown;
        points.push_back({pair[0], pair[1]});
    }
    return Curve(std::move(points));
}

float Curve::At(float time) const {
    if (points.empty()) return time <= 0 ? 0 : time >= 1 ? 1 : SHAPES[size_t(ease)].shape(time);

    time = std::clamp(time, 0.f, 1.f);
    // Finds the first point later than time, so the one before it is strictly earlier than it and
    // the division below is not by zero. For "0 0, 0.6 1.1, 1 1" at 0.8 the share is 0.5 and the
    // answer 1.05.
    auto next = std::ranges::upper_bound(points, time, {}, &Vec2::x);
    if (next == points.begin()) return next->y;
    const Vec2& before = next[-1];
    if (next == points.end()) return before.y;
    return std::lerp(before.y, next->y, (time - before.x) / (next->x - before.x));
}
