#pragma once

#include <string>

#include "tables/Tables.h"
#include "tables/rows/CCharSeal.h"

namespace Util {

// The picture of a profile seal; that of the usual one for a seal that the tables lack.
inline std::string GetSealIcon(int seal) {
    const auto row = Table::Reader().CharSeal.Find(seal);
    return (row ? row : Table::Reader().CharSeal[Table::ConstInt("DefaultCharSeal")]).Icon();
}

}  // namespace Util
