#include "screens/chances/LuckyCoinRows.h"

#include "model/user/User.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"

std::map<int, TBL::Data::CLuckyCoin> LuckyCoinRows(int mapId) {
    const int contentsType = Table::Reader().MapData[mapId].ContentsType();
    const int level = Global::Data::User().PartyLv();
    std::map<int, TBL::Data::CLuckyCoin> coins;
    for (const auto [index, row] : Table::Reader().LuckyCoin)
        if (row.ContentsType() == contentsType && row.AccountLevelRange(0) <= level &&
            level <= row.AccountLevelRange(1))
            coins.emplace(row.CoinType(), row);
    return coins;
}
