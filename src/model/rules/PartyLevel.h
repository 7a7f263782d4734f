#pragma once

// Each hundred stages of the best run make a party level, counted when the party returns.
namespace App::Data::PartyLevel {

inline constexpr int STAGES = 100;

constexpr int At(int bestStage) {
    return (bestStage + STAGES - 1) / STAGES;
}

constexpr int FirstStage(int level) {
    return (level - 1) * STAGES + 1;
}

}  // namespace App::Data::PartyLevel
