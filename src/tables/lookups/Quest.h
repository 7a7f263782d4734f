#pragma once

#include "core/numbers/BigInteger.h"
#include "engine/base/OrderedMap.h"
#include "tables/Reader.h"

namespace Table::Ganerate {

// Works out the costs and rewards of every level from the curves of the table Quest. The game itself reads the
// finished series, the table QuestRef.
class Quest {
public:
    struct Item {
        int lvl = 0;
        BigInteger questCost;  // a helper's level-up
        BigInteger lvlUpCost;  // a character's level-up
        BigInteger questReward;
        double coolTime = 0;
    };

    explicit Quest(const TBL::Quest& pQuest);

    // Adds the record of a level and returns the step that the next level grows from.
    BigInteger SetItem(const BigInteger& prevPlusCost, int lvl, TBL::Data::CQuest quest, bool isJump);

    OrderedMap<int, Item> Items;
};

}  // namespace Table::Ganerate
