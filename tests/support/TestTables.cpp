#include "tests/support/TestTables.h"

namespace TestTables {

void Use(TBL::Version set, Replacements replacements) {
    for (const auto& [name, rows] : replacements) Table::ReplaceTable(set, name, "{\"Rows\":" + rows + "}");
    Table::Manager::Inst().Use(set);
}

const TBL::Version& World() {
    static const TBL::Version world = Table::ReadBuiltTableSet();
    return world;
}

void UseWorld(Replacements replacements) {
    Use(World(), replacements);
}

void UseOnly(Replacements tables) {
    static const TBL::Version empty = Table::EmptyTableSet();
    Use(empty, tables);
}

}  // namespace TestTables
