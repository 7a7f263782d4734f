#pragma once

#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"

// The row of the map that the main screen speaks of: the one just chosen, else the one being played.
inline TBL::Data::CMapData ShownMap() {
    const auto& user = Global::Data::User();
    return Table::Reader().MapData[std::max(user.MapIdSelected >= 0 ? user.MapIdSelected : user.CurrentMapID(), 1)];
}
