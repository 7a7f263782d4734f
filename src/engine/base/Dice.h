#pragma once

#include <cstdint>

// A source of chance that gives the same draws for the same seed on every machine.
class Dice {
public:
    explicit Dice(uint64_t seed = 1) : state(seed) {}

    // The source of the game's rules. main() seeds it; in tests it starts from 1.
    static Dice& Game();

    // For what only the eye sees, so that drawing a frame never changes a battle.
    static Dice& Looks();

    void Seed(uint64_t seed) { state = seed; }
    uint64_t Next();

    // From low up to, not including, high; low when there is nothing between.
    int Below(int low, int high);

    // From low to high, both included.
    float Between(float low, float high);
    float Unit() { return Between(0, 1); }

private:
    uint64_t state;
};
