#pragma once

#include <vector>

#include "core/enums/STATS.h"
#include "core/enums/STAT_TARGET.h"
#include "core/json/Record.h"
#include "engine/base/OrderedMap.h"
#include "net/records/ShopBuff.h"
#include "net/records/Stats.h"

namespace App::Game {

// All stat bonuses of one account, summed up. `GameStats::Result` to the battle; it is here since it travels.
struct GameStatsResult : Core::Record {
    using TargetGroup = OrderedMap<Enum::STAT_TARGET, Net::Stats>;

    struct CStat {
        Enum::STATS Type;
        Enum::STAT_TARGET Target;
        float Value;
    };

    struct Character : Core::Record {
        Net::Stats stats;  // the unit's totals
        TargetGroup passive;
        HAS_FIELDS;
    };

    struct Weapon {
        std::vector<CStat> equip;  // counts while equipped
        TargetGroup collection;    // counts while owned
    };

    Net::Stats account;  // every bonus that is not for one unit alone
    OrderedMap<int, Ref<Character>> chars;
    Net::ShopBuff shops;
    OrderedMap<int, TargetGroup> costume;  // by character
    HAS_FIELDS;

    // By weapon type, battle pet id, or 9999 for transcendence. Does not travel.
    OrderedMap<int, Weapon> weapon;
    const OrderedMap<int, Weapon>& weaponMap() const { return weapon; }
};

}  // namespace App::Game
