#pragma once

#include "tables/rows/CCharacter.h"

namespace App::Data {

// Heroes and pets are for sale from a stage on, after so many returns. `bestStage` is the farthest that was reached:
// who "joins from stage 61" comes when stage 60 is won.
inline bool MayBeHired(const TBL::Data::CCharacter& who, int returns, int bestStage) {
    return returns >= who.SaleConditionReborn() && bestStage > who.SaleConditionStage();
}

}  // namespace App::Data
