#pragma once

#include <string>
#include <vector>

#include "tables/store/Version.h"

namespace Table {

// Holds a set against rules, one a line ("#" starts a comment), and describes everything that is missing:
//   Character.Ani -> Ani                         every value is a key of that table
//   MapReward.BoxID -> ArmsBox.BoxID             every value stands in that column
//   Buff.Effect -> Effects 0                     the same, but 0 and -1 mean "none"
//   ArmsShop.BoxID -> Arms if Type 1             only in rows whose Type is one of the numbers that follow
//   ArmsBox.ClassType[0] -> Costume if ...       only the first element of a vector
//   Sound has 10001 10002                        these keys exist
// Throws for a rule that cannot be read or names an unknown table or column.
std::vector<std::string> FindBrokenReferences(const TBL::Version& set, const std::string& rules);

}  // namespace Table
