#pragma once

#include <string>
#include <string_view>

#include "core/enums/ASSET.h"
#include "core/numbers/BigInteger.h"

namespace App::UI {

class Unit;

bool CanAfford(Enum::ASSET asset, const BigInteger& price);  // by the wallet

// What the next grade of an owned hero or of the helper takes, and what stands in its way.
struct GradeStep {
    explicit GradeStep(const Unit& unit);

    bool IsPossible() const { return obstacle.empty(); }
    bool IsPriced() const { return karma != -1 && seals != -1; }
    bool IsCovered() const;         // by the wallet
    std::string KarmaText() const;  // "-" where no grade follows
    std::string SealText() const;

    int grade;
    bool isBeyondTheEnd;  // above the highest grade that a unit may have
    bool takesSeals;      // from a certain grade on, but never for the helper
    Enum::ASSET seal;
    BigInteger karma;           // -1: the tables do not price the grade
    int seals;                  // likewise
    std::string_view obstacle;  // the key of its text; empty when there is none
};

}  // namespace App::UI
