#pragma once

#include <initializer_list>
#include <string>
#include <utility>

#include "tables/Manager.h"
#include "tables/builder/TableCompiler.h"
#include "tables/store/TableSet.h"

// Design data for tests; call these while an engine runs. A replacement is a table's name and its rows as a JSON array:
//   TestTables::UseWorld({{"Reborn", R"([{"Grade": 1, "Cost": "500"}])"}});
namespace TestTables {

using Replacements = std::initializer_list<std::pair<std::string, std::string>>;

inline void Use(TBL::Version set, Replacements replacements) {
    for (const auto& [name, rows] : replacements) Table::ReplaceTable(set, name, "{\"Rows\":" + rows + "}");
    Table::Manager::Inst().Use(set);
}

// The game's own English tables. They are decoded once for all tests of a program.
inline const TBL::Version& World() {
    static const TBL::Version world = Table::ReadBuiltTableSet();
    return world;
}
inline void UseWorld(Replacements replacements = {}) {
    Use(World(), replacements);
}

// Only these tables have rows.
inline void UseOnly(Replacements tables) {
    static const TBL::Version empty = Table::EmptyTableSet();
    Use(empty, tables);
}

}  // namespace TestTables
