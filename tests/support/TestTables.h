#pragma once

#include <initializer_list>
#include <string>
#include <utility>

#include "tables/Manager.h"
#include "tables/store/TableSet.h"

// Design data for tests; call these while an engine runs. A replacement is a table's name and its rows as a JSON array:
//   TestTables::UseWorld({{"Reborn", R"([{"Grade": 1, "Cost": "500"}])"}});
namespace TestTables {

using Replacements = std::initializer_list<std::pair<std::string, std::string>>;

void Replace(TBL::Version& set, const std::string& name, const std::string& rows);
void Use(TBL::Version set, Replacements replacements);

// The game's own English tables. They are decoded once for all tests of a program.
const TBL::Version& World();
void UseWorld(Replacements replacements = {});

// Every table, without rows.
const TBL::Version& Empty();
// Only these tables have rows.
void UseOnly(Replacements tables);

}  // namespace TestTables
