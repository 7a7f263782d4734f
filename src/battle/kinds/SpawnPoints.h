#pragma once

#include <optional>
#include <vector>

#include "engine/base/Geometry.h"

// The places of the Spwan table. Of several rows that fit, the first holds.
namespace App::Unit::SpawnPoints {

// Groups that are no side of a battle, or not only.
inline constexpr int PARTY = 1, FORMATION = 7, MINE = 81;

std::optional<Vec3> AtPos(int group, int pos);
std::optional<Vec3> FirstOf(int group);
std::optional<Vec3> ByIdx(int idx);
std::optional<Vec3> ByIdx(int group, int idx);
std::vector<Vec3> AllAtPos(int group, int pos);

}  // namespace App::Unit::SpawnPoints
