#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <type_traits>
#include <vector>

#include "engine/motion/Curve.h"

// The way to a figure's key: a cubic from (0, 0) to (1, 1), sampled once because solving it is slow.
class KeyCurve {
public:
    KeyCurve(Vec2 firstHandle, Vec2 secondHandle);

    float At(float share) const {
        float place = std::clamp(share, 0.f, 1.f) * STEPS;
        int i = std::min(int(place), STEPS - 1);
        return samples[i] + (samples[i + 1] - samples[i]) * (place - float(i));
    }

private:
    static constexpr int STEPS = 256;
    std::array<float, STEPS + 1> samples;
};

// The keys of one value of a figure: a bone's turn, a slot's colour. Whole numbers (pictures) never mix.
template <class Value>
struct KeyTrack {
    struct Key {
        float time;
        Value value;
        const KeyCurve* curve;  // none: the value before stays, then jumps
    };

    int target = 0;  // whose value this is; the animation says of what
    std::vector<Key> keys;
    float late = 0;
    float round = 0;  // seconds after which it starts again, 0 for never

    Value At(double seconds) const {
        int count = int(keys.size());
        if (count == 1) return keys[0].value;
        float time = OwnTime(seconds);
        int next = 0;
        while (next < count && keys[next].time <= time) next++;
        bool beforeFirst = next == 0, afterLast = next == count;
        if (round == 0 && (beforeFirst || afterLast)) return (beforeFirst ? keys.front() : keys.back()).value;

        const Key& from = beforeFirst ? keys.back() : keys[next - 1];
        const Key& to = afterLast ? keys.front() : keys[next];
        if constexpr (!std::is_integral_v<Value>) {
            float start = from.time - (beforeFirst ? round : 0), end = to.time + (afterLast ? round : 0);
            if (to.curve && end > start)
                return Between(from.value, to.value, to.curve->At((time - start) / (end - start)));
        }
        return from.value;
    }

private:
    float OwnTime(double seconds) const {
        if (round == 0) return float(seconds - std::copysign(std::min<double>(std::fabs(late), seconds / 2), late));
        seconds -= late;
        return float(seconds - std::floor(seconds / round) * round);
    }
};
