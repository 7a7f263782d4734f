#pragma once

#include <map>
#include <vector>

#include "tables/rows/CCaveBuffInfo.h"
#include "tables/rows/CCaveEvent.h"
#include "tables/rows/CCaveForked.h"
#include "tables/rows/CCaveShop.h"
#include "tables/rows/CCaveTrack.h"
#include "tables/rows/CCavelLevelData.h"
#include "tables/rows/CCavelLevelInfo.h"

namespace App::Data {

// The rows of the cave tables in the groups from which a run draws, each in table order.
struct CaveTableData {
    template <class Row>
    class Groups {
    public:
        void Add(int key, Row row) {
            if (key >= 0) lists[key].push_back(row);
        }
        // Empty for an unknown key.
        const std::vector<Row>& GetList(int key) const {
            static const std::vector<Row> none;
            const auto found = lists.find(key);
            return found == lists.end() ? none : found->second;
        }

    private:
        std::map<int, std::vector<Row>> lists;
    };

    CaveTableData();

    Groups<TBL::Data::CCaveBuffInfo> CaveBuffInfo;     // by Category
    Groups<TBL::Data::CCaveTrack> CaveTrack;           // by GroupID
    Groups<TBL::Data::CCaveEvent> CaveEvent;           // by EventType; only what a random event may turn into
    Groups<TBL::Data::CCavelLevelInfo> CaveLevelInfo;  // by GroupID
    Groups<TBL::Data::CCavelLevelData> CaveLevelData;  // by LevelID
    Groups<TBL::Data::CCaveShop> CaveShop;             // by ProductGroupID
    Groups<TBL::Data::CCaveForked> CaveForked;         // by GroupID
};

}  // namespace App::Data
