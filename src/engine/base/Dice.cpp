/*
 * Keeps two separate sources of chance, so that draws from one never shift the other, and turns
 * 64-bit draws into ranges.
 */
#include "engine/base/Dice.h"

#include "engine/base/Service.h"

namespace {
struct Sources {
    Dice game{1};
    Dice looks{2};
};
}  // namespace

Dice& Dice::Game() {
    return Service<Sources>().game;
}

Dice& Dice::Looks() {
    return Service<Sources>().looks;
}

uint64_t Dice::Next() {
    uint64_t bits = state += 0x9E3779B97F4A7C15;
    bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
    bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
    return bits ^ bits >> 31;
}

int Dice::Below(int low, int high) {
    if (high <= low) return low;
    // Taken in 64 bits, since high - low can overflow an int.
    const auto span = static_cast<uint64_t>(int64_t{high} - low);
    return static_cast<int>(low + static_cast<int64_t>(Next() % span));
}

float Dice::Between(float low, float high) {
    constexpr float LARGEST = (1 << 24) - 1;
    // The top 24 bits fit a float exactly, and dividing by the largest such number makes both ends
    // reachable.
    return low + (high - low) * (static_cast<float>(Next() >> 40) / LARGEST);
}
