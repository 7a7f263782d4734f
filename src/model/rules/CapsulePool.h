#pragma once

#include <vector>

namespace TBL::Data {
class CCapsuleKingdomReward;
}

// What the capsules of a floor of the tower can hold, for the machine, the screens and the server.
namespace App::Data {

struct CapsulePrize {
    static constexpr int MAIN = 1;

    int owner = 0;     // 0: of all heroes
    int category = 0;  // MAIN, or one of the others
    int weapon = 0;
    int grade = 0;  // the real one
};
using CapsulePrizes = std::vector<CapsulePrize>;

// The rows of a floor, one for each capsule; none for a floor that does not exist.
std::vector<TBL::Data::CCapsuleKingdomReward> CapsuleRows(int floor);
// The weapons that entry `j` of such a row stands for.
CapsulePrizes PrizesOf(const TBL::Data::CCapsuleKingdomReward& row, int j);
// All of a floor, each weapon once and the best first.
CapsulePrizes CapsulePool(int floor);

}  // namespace App::Data
