/*
 * Tabulates an easing cubic at even steps of x, so that reading it later needs no solving.
 */
#include "engine/motion/figure/KeyTrack.h"

KeyCurve::KeyCurve(Vec2 firstHandle, Vec2 secondHandle) {
    auto cubic = [](float u, float first, float second) {
        return 3 * u * (1 - u) * ((1 - u) * first + u * second) + u * u * u;
    };
    for (int i = 1; i < STEPS; i++) {
        float low = 0, high = 1;
        // Halving finds the u that gives this x, which works while x rises with u.
        for (int halving = 0; halving < 18; halving++) {
            float middle = (low + high) / 2;
            (cubic(middle, firstHandle.x, secondHandle.x) < float(i) / STEPS ? low : high) = middle;
        }
        samples[i] = cubic((low + high) / 2, firstHandle.y, secondHandle.y);
    }
    samples.front() = 0;
    samples.back() = 1;
}
