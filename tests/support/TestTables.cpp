/*
 * Compiles JSON rows into table buffers and makes the resulting set the one the engine reads.
 * World and Empty are built at their first call and kept; Use takes its set by value, so
 * replacements never reach them.
 */
#include "tests/support/TestTables.h"

#include "tables/builder/TableCompiler.h"
#include "tables/store/Buffer.h"

namespace TestTables {

void Replace(TBL::Version& set, const std::string& name, const std::string& rows) {
    const TBL::Schema* schema = TBL::Schema::Find(name);
    if (!schema) throw GameError("there is no table " + name);
    const std::string json = "{\"Rows\":" + rows + "}";
    // Puts a new buffer in place and leaves the old one untouched for other sets that hold it.
    set[name].buf = std::make_shared<TBL::Buffer>(*schema, Table::CompileTable(*schema, json));
}

void Use(TBL::Version set, Replacements replacements) {
    for (const auto& [name, rows] : replacements) Replace(set, name, rows);
    Table::Manager::Inst().Use(set);
}

const TBL::Version& World() {
    static const TBL::Version world = Table::ReadBuiltTableSet();
    return world;
}

void UseWorld(Replacements replacements) {
    Use(World(), replacements);
}

const TBL::Version& Empty() {
    static const TBL::Version empty = [] {
        TBL::Version set;
        for (const TBL::Schema& schema : TBL::Schema::All()) Replace(set, std::string(schema.name), "[]");
        return set;
    }();
    return empty;
}

void UseOnly(Replacements tables) {
    Use(Empty(), tables);
}

}  // namespace TestTables
