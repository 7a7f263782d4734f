/*
 * Fills a ring of 55 numbers from a seed, then draws by subtracting one place of the ring from
 * another. Two runs agree only if they make the same draws and skips in the same order.
 */
#include "model/caves/SeededRandom.h"

#include <limits>

#include "engine/base/Error.h"

namespace App::Data {
namespace {

constexpr int32_t MBIG = std::numeric_limits<int32_t>::max();
constexpr int32_t MSEED = 161'803'398;

// a - b with wrap-around; a negative result is brought back above 0.
int32_t Difference(int32_t a, int32_t b) {
    // Unsigned arithmetic makes the wrap-around defined. For 3 - 5 the result is -2, which becomes
    // 2147483645.
    const auto difference = static_cast<int32_t>(static_cast<uint32_t>(a) - static_cast<uint32_t>(b));
    return difference < 0 ? static_cast<int32_t>(static_cast<uint32_t>(difference) + MBIG) : difference;
}

}  // namespace

SeededRandom::SeededRandom(int32_t seed) {
    // Negated as unsigned, so the lowest int32_t works too; a seed and its negative give the same
    // numbers.
    const uint32_t magnitude = seed < 0 ? 0u - static_cast<uint32_t>(seed) : static_cast<uint32_t>(seed);
    auto last = static_cast<int32_t>(MSEED - magnitude);
    int32_t value = 1;
    state[55] = last;
    for (int i = 1; i < 55; ++i) {
        // 21 and 55 share no factor, so the steps 21, 42, 8 and so on reach each place from 1 to
        // 54 once.
        int32_t& place = state[21 * i % 55];
        place = value;
        value = Difference(last, value);
        last = place;
    }
    for (int pass = 0; pass < 4; ++pass)
        for (int i = 1; i < 56; ++i) state[i] = Difference(state[i], state[1 + (i + 30) % 55]);
}

int32_t SeededRandom::Step() {
    // Both indices run from 1 to 55 and round again, the second staying 31 places ahead: first 1
    // and 32.
    next = next % 55 + 1;
    nextp = nextp % 55 + 1;
    return state[next] = Difference(state[next], state[nextp]);
}

int SeededRandom::Next(int max) {
    if (max < 0) throw GameError("__negative_range");
    // Scales the step to the range and cuts the fraction: 1073741823 with a max of 10 gives 4.99,
    // so 4.
    return static_cast<int>(Step() * (1.0 / MBIG) * max);
}

void SeededRandom::Skip(int steps) {
    while (steps-- > 0) Step();
}

}  // namespace App::Data
