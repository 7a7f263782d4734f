/*
 * Tracks progress through a dungeon's levels and routes. SetReward fills the routes still to be
 * won, SetNext picks the level to play, and AddClear notes it as cleared. Closing a route moves it
 * from _rr to _cr, and an empty _rr ends the dungeon until Reset.
 */
#include "net/records/Dungeon.h"

#include "engine/base/Text.h"
#include "tables/Tables.h"
#include "tables/lookups/Dungeon.h"

namespace App::Net {

FIELDS_OF(Dungeon::ContinueReward, box, arms, count);
FIELDS_OF(Dungeon, _i, _t, _l, _l2, rage, _o, _j, _c, _r, _rr, _cr, _s, clearLv, continueCnt, continueRwd);

namespace {

constexpr int ROUTE_CLEARED = 2;
constexpr int ALL_CLEARED = 3;

bool Holds(const std::vector<int>& list, int value) {
    return std::ranges::find(list, value) != list.end();
}

}  // namespace

Dungeon::Dungeon(int idx) : _i(idx), _l(1) {
    Reset();
}

void Dungeon::Reset() {
    _o = {};
    _l2 = 1;
    _s = 0;
    _t = 0;
    _c.clear();
    _rr.Clear();
    _cr.clear();
    rage = Make<DungeonRage>();
}

void Dungeon::LevelUp() {
    // With _l and _l2 both at 3, both become 4; with _l at 5 and _l2 at 3, nothing changes.
    if (_l == _l2) _l2 = ++_l;
}

void Dungeon::SetReward(int route, int arm) {
    _rr.Add(route, arm);
}

void Dungeon::SetNext(int levelId) {
    const int route = Table::Reader().DungeonLevelData[levelId].Route();
    if (Holds(_cr, route)) throw GameError(Text::Format("Route is already Clear. ID:{0}, Route:{1}", levelId, route));
    _s = levelId;
    _r = route;
}

void Dungeon::AddClear(int levelId) {
    // A repeated clear stops here, so it cannot close a route or level up twice.
    if (Holds(_c, levelId)) return;
    _c.push_back(levelId);
    const auto level = Table::Reader().DungeonLevelData[levelId];
    if (level.RewardArm() != 1) return;

    _t = ROUTE_CLEARED;
    _cr.push_back(level.Route());
    const auto& dungeons = Table::GenData().Dungeon;
    if (_l < dungeons.Get(_i, _l2).MaxDungeonLevel()) LevelUp();
    _rr.Remove(level.Route());
    if (_rr.IsEmpty()) {
        _t = ALL_CLEARED;
        _cr.clear();
        return;
    }

    const auto& levels = dungeons.Levels.At(_i);
    // Rebuilt to hold just the levels of closed routes, so that levels cleared on the way but
    // belonging to open routes count as uncleared again.
    _c.clear();
    for (const auto row : levels)
        if (Holds(_cr, row.Route())) _c.push_back(row.ID());
    SetNext(levels.Find(0, 1).ID());
}

}  // namespace App::Net
