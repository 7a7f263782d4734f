#pragma once

#include <vector>

#include "core/json/Record.h"
#include "core/time/LocalTime.h"
#include "net/protocol/StringMap.h"
#include "net/records/Rage.h"

namespace App::Net {

// The progress in one dungeon: a chain of levels whose routes fork and end in weapons.
struct Dungeon : Core::Record {
    // What a chain of continues has gathered.
    struct ContinueReward : Core::Record {
        StringMap<int> box;  // box id to count
        std::vector<int> arms;
        int count = 0;  // of each weapon
        HAS_FIELDS;
    };

    int _i = 0;
    int _t = 0;  // 0: reset, 2: a route is cleared, 3: no route reward is left
    int _l = 0;
    int _l2 = 0;
    Ref<DungeonRage> rage = Make<DungeonRage>();
    LocalTime _o;
    std::vector<int> _j;
    std::vector<int> _c;
    int _r = 0;
    StringMap<int> _rr;  // route to the weapon still to be won on it
    std::vector<int> _cr;
    int _s = 0;  // the level to play next
    int clearLv = 0;
    int continueCnt = 0;
    Ref<ContinueReward> continueRwd;
    HAS_FIELDS;

    Dungeon() = default;
    explicit Dungeon(int idx);

    int Index() const { return _i; }
    int State() const { return _t; }
    int MaxLevel() const { return _l; }
    int NowLevel() const { return _l2; }
    LocalTime OpenDate() const { return _o; }
    const std::vector<int>& Joins() const { return _j; }
    const std::vector<int>& Clears() const { return _c; }
    int Route() const { return _r; }
    const StringMap<int>& RouteReward() const { return _rr; }
    const std::vector<int>& ClearRoute() const { return _cr; }
    int LastStage() const { return _s; }
    void SetNowLevel(int level) { _l2 = level; }

    // Starts over; the highest level and the party stay.
    void Reset();
    // Unlocks and enters the next level, when the highest one is being played.
    void LevelUp();
    void SetReward(int route, int arm);
    // Throws for a level of a route that is already cleared.
    void SetNext(int levelId);
    // Notes a cleared level; at a route's reward, closes the route and goes back to the entrance.
    void AddClear(int levelId);
};

using DungeonMap = StringMap<Ref<Dungeon>>;

}  // namespace App::Net
