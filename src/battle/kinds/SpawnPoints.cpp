/*
 * Looks places up in the spawn table by group, position or index, reading its rows from the start
 * on every call.
 */
#include "battle/kinds/SpawnPoints.h"

#include "tables/Tables.h"
#include "tables/rows/CSpwan.h"

namespace App::Unit::SpawnPoints {
namespace {

using Row = TBL::Data::CSpwan;

Vec3 PointOf(Row row) {
    return {row.PosX(), row.PosY(), row.PosZ()};
}

// The first fitting row in table order wins, so duplicates further down are ignored. No match
// gives an empty result, and callers choose their own fallback.
template <class Test>
std::optional<Vec3> First(Test fits) {
    for (const auto [idx, row] : Table::Reader().Spwan)
        if (fits(row)) return PointOf(row);
    return std::nullopt;
}

}  // namespace

std::optional<Vec3> AtPos(int group, int pos) {
    return First([=](Row row) { return row.Group() == group && row.Pos() == pos; });
}

std::optional<Vec3> FirstOf(int group) {
    return First([=](Row row) { return row.Group() == group; });
}

std::optional<Vec3> ByIdx(int idx) {
    return First([=](Row row) { return row.Idx() == idx; });
}

std::optional<Vec3> ByIdx(int group, int idx) {
    return First([=](Row row) { return row.Group() == group && row.Idx() == idx; });
}

// Unlike AtPos, keeps duplicates, in table order; empty when none fits.
std::vector<Vec3> AllAtPos(int group, int pos) {
    std::vector<Vec3> points;
    for (const auto [idx, row] : Table::Reader().Spwan)
        if (row.Group() == group && row.Pos() == pos) points.push_back(PointOf(row));
    return points;
}

}  // namespace App::Unit::SpawnPoints
