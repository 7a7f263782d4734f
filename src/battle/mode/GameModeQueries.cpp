/*
 * Answers questions about who is on the field and picks targets for skills. Counts and lookups
 * read the lists by side, while the target searches walk the one line of all units.
 * CheckInPoolUnit decides whether a unit may be hit at all, and CheckInFavoriteUnit ranks those
 * that may. The searches differ in what they prefer: closeness in the line, the greatest distance,
 * or the n-th distance. The searching unit must itself stand in the line, otherwise PlaceOf
 * throws.
 */
#include "battle/mode/GameMode.h"
#include "battle/units/GameUnit.h"
#include "core/pools/GlobalPool.h"
#include "model/units/Unit.h"

namespace App::Game {

using Enum::UNIT_GENERIC;
using Enum::UNIT_GROUP;
using Enum::UNIT_STATE;
using Unit::GameUnit;

namespace {

constexpr int BEST_RANK = 3;

// Only x counts; units at different heights can be at distance 0.
float Distance(const GameUnit& a, const GameUnit& b) {
    return std::abs(a.Position().x - b.Position().x);
}

const std::vector<int>& PreferredKinds(GameUnit& self) {
    return self.NowSkill()->ApplySkill()->Target;
}

}  // namespace

// Null for a side that was never set up, which GetUnitCount needs to tell from an empty one.
// UnitsOf hides the difference.
const UnitList* GameMode::GetUnitList(UNIT_GROUP eGrp) const {
    const auto side = ctrlList.Map().find(eGrp);
    return side == ctrlList.Map().end() ? nullptr : &side->second;
}

const UnitList& GameMode::UnitsOf(UNIT_GROUP eGrp) const {
    // Static, so the reference handed out stays valid after the call.
    static const UnitList nobody;
    const UnitList* side = GetUnitList(eGrp);
    return side ? *side : nobody;
}

// With is_alive false everyone listed counts, the dead included. With true, dead and tumbling
// units drop out, and so do summons unless the rules count them. A missing side is an error unless
// the rules allow it; then the count is 0.
int GameMode::GetUnitCount(UNIT_GROUP eGrp, bool is_alive) const {
    if (!GetUnitList(eGrp) && !Rules().mayLackSide)
        throw GameError(Text::Format("__not_existed_map. grp:{0}", EnumName(eGrp)));

    return static_cast<int>(std::ranges::count_if(UnitsOf(eGrp), [&](const Ref<GameUnit>& unit) {
        if (!is_alive) return true;
        if (unit->State() == UNIT_STATE::DEAD || unit->State() == UNIT_STATE::TUMBLE) return false;
        return Rules().countsSummons || unit->GENERIC() != UNIT_GENERIC::SUMMON_UNIT;
    }));
}

// NONE adds up the player's and the enemy's side. With is_summoned true only summons count, with
// false summons and others alike.
int GameMode::GetNumUnit(int idx, bool is_summoned, UNIT_GROUP target_group) const {
    if (target_group == UNIT_GROUP::NONE)
        return GetNumUnit(idx, is_summoned, UNIT_GROUP::PLAYER) + GetNumUnit(idx, is_summoned, UNIT_GROUP::ENEMY);
    return static_cast<int>(std::ranges::count_if(UnitsOf(target_group), [&](const Ref<GameUnit>& unit) {
        return unit->Data()->Idx() == idx && (!is_summoned || unit->GENERIC() == UNIT_GENERIC::SUMMON_UNIT);
    }));
}

Ref<GameUnit> GameMode::GetUnit(int idx) const {
    for (const Ref<GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER))
        if (unit->Data()->Idx() == idx) return unit;
    return nullptr;
}

Ref<GameUnit> GameMode::GetUnit(Enum::PC_TYPE pc_type) const {
    for (const Ref<GameUnit>& unit : UnitsOf(UNIT_GROUP::PLAYER))
        if (Global::Pool::GetPCType(unit->Data()->Idx()) == pc_type) return unit;
    return nullptr;
}

int GameMode::GetUnitPos(const GameUnit& unit) const {
    const UnitList& units = ctrlList.Units();
    for (size_t i = 0; i < units.size(); ++i)
        if (units[i] == &unit) return static_cast<int>(i);
    return -1;
}

// For callers that cannot go on without a place: the -1 of GetUnitPos becomes an error.
int GameMode::PlaceOf(const GameUnit& unit) const {
    const int place = GetUnitPos(unit);
    if (place < 0) throw GameError("something is wrong...");
    return place;
}

bool GameMode::CheckInPoolUnit(GameUnit& self, GameUnit& unit) const {
    const Data::Unit& data = *unit.Data();
    // The target must belong to the side this unit attacks, be on the field and not be dead.
    if (data.Group != self.AttackGroup() || data.IsStandBy || unit.State() == UNIT_STATE::DEAD) return false;

    const Ref<Data::CActive> skill = self.NowSkill();
    // The skill must reach the target's air or ground kind, and the distance may equal the
    // detection range but not exceed it.
    const auto& reached = skill->ApplySkill()->AirGround;
    return std::ranges::find(reached, data.Desc->AirGround) != reached.end() &&
           Distance(self, unit) <= skill->Desc.Detect();
}

// How a skill ranks a target: 3 for the very kind, 2 for its way of attack, 1 for its size. The first code that fits
// decides.
int GameMode::CheckInFavoriteUnit(GameUnit& self, GameUnit& unit) const {
    const UnitDesc& desc = *unit.Data()->Desc;
    // Take code 203. A Type of 203 gives 3, otherwise a Type2 of 3 gives 1, otherwise a Type1 of
    // 200 gives 2. If none fits, the next code is tried, and with no codes left the rank is 0.
    for (const int code : PreferredKinds(self)) {
        if (code == desc.Type) return BEST_RANK;
        if (code % 100 == static_cast<int>(desc.Type2)) return 1;
        if (code - code % 100 == static_cast<int>(desc.Type1)) return 2;
    }
    return 0;
}

// Searches outward from the unit's place in the line, one step to each side at a time.
Ref<GameUnit> GameMode::FindUnit(GameUnit& self) const {
    const UnitList& units = ctrlList.Units();
    const int count = static_cast<int>(units.size());
    const int place = PlaceOf(self);
    // An index beyond either end gives no candidate, so one side can run out while the other is
    // still searched.
    const auto candidate = [&](int i) -> GameUnit* {
        return i >= 0 && i < count && CheckInPoolUnit(self, *units[i]) ? units[i].Get() : nullptr;
    };
    // Compares the two units of one step by rank, then by distance. A full tie goes to the left
    // one.
    const auto better = [&](GameUnit* left, GameUnit* right) {
        if (!left || !right) return left ? left : right;
        const int leftRank = CheckInFavoriteUnit(self, *left), rightRank = CheckInFavoriteUnit(self, *right);
        if (leftRank != rightRank) return leftRank > rightRank ? left : right;
        return Distance(self, *left) <= Distance(self, *right) ? left : right;
    };

    GameUnit* found = nullptr;
    int best = 0;
    // From place 2 of 5 the pairs are 1 and 3, then 0 and 4.
    for (int l = place - 1, r = place + 1; l >= 0 || r < count; --l, ++r) {
        GameUnit* const unit = better(candidate(l), candidate(r));
        if (!unit) continue;
        const int rank = CheckInFavoriteUnit(self, *unit);
        // Nothing further out can beat the best rank, and without preferences the first hit is
        // good enough.
        if (rank == BEST_RANK || PreferredKinds(self).empty()) return unit;
        // Only a strictly better rank replaces the find, so among equals the one met earlier
        // stays.
        if (!found || rank > best) found = unit, best = rank;
    }
    return found;
}

// The farthest of the best rank; of equals the first in the line.
Ref<GameUnit> GameMode::FindFarUnit(GameUnit& self) const {
    // Called just for its error when the unit is not in the line.
    PlaceOf(self);
    Ref<GameUnit> found;
    std::pair<int, float> best;
    for (const Ref<GameUnit>& unit : ctrlList.Units()) {
        if (unit == &self || !CheckInPoolUnit(self, *unit)) continue;
        // Pairs compare by rank first and by distance only when the ranks are equal.
        const std::pair merit(CheckInFavoriteUnit(self, *unit), Distance(self, *unit));
        if (!found || merit > best) found = unit, best = merit;
    }
    return found;
}

// Finds the target at the orderCount-th smallest distance; orders below 1 count as 1. Units at the
// same distance share one order: with distances 1, 2, 2 and 5, order 3 gives the unit at 5. If
// there are fewer distances, the farthest one found is returned.
Ref<GameUnit> GameMode::FindUnit(GameUnit& self, int orderCount) const {
    PlaceOf(self);
    Ref<GameUnit> found;
    // Below any distance, so the first round also accepts a target at distance 0.
    float reached = -1;
    for (int order = 0; order < std::max(orderCount, 1); ++order) {
        Ref<GameUnit> next;
        float nearest = 0;
        for (const Ref<GameUnit>& unit : ctrlList.Units()) {
            const float distance = Distance(self, *unit);
            if (distance > reached && (!next || distance < nearest) && CheckInPoolUnit(self, *unit))
                next = unit, nearest = distance;
        }
        if (!next) break;
        found = next;
        reached = nearest;
    }
    return found;
}

}  // namespace App::Game
