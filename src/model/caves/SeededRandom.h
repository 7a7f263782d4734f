#pragma once

#include <array>
#include <cstdint>

namespace App::Data {

// A subtractive generator that gives the same numbers everywhere: server and client each replay a cave run with it.
// Every draw takes one step.
class SeededRandom {
public:
    explicit SeededRandom(int32_t seed);

    // Below `max`, which throws when it is negative. A draw below 0 or 1 gives 0, and takes its step as well.
    int Next(int max);
    void Skip(int steps);

private:
    int32_t Step();

    std::array<int32_t, 56> state{};  // the first is never used
    int next = 0, nextp = 31;
};

}  // namespace App::Data
