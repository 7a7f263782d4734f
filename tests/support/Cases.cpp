/*
 * Reads tab-separated case files into maps keyed by column name, and puts the tables in use that
 * the cases rest on. UseTables starts from the test world and lays the named tables of tables.json
 * over it, then the replacements, so a replacement wins over a known table. The table manager gets
 * the set last, when it is complete.
 */
#include "tests/support/Cases.h"

#include <fstream>
#include <iterator>

#include "engine/content/Resources.h"

namespace Cases {

std::string ReadFile(const std::string& name) {
    std::ifstream file(Resources::Root() + "/../tests/cases/" + name);
    return {std::istreambuf_iterator<char>(file), {}};
}

std::vector<Case> Read(const std::string& name) {
    const std::vector<std::string> lines = Text::Split(ReadFile(name), '\n');
    const std::vector<std::string> columns = Text::Split(lines[0], '\t');
    std::vector<Case> cases(lines.size() - 2);  // the first line names the columns, the last is empty
    for (size_t i = 0; i < cases.size(); ++i) {
        const std::vector<std::string> cells = Text::Split(lines[i + 1], '\t');
        // A row with fewer cells than there are columns makes at() throw; surplus cells are
        // ignored.
        for (size_t column = 0; column < columns.size(); ++column) cases[i].emplace(columns[column], cells.at(column));
    }
    return cases;
}

namespace {
struct Constant {
    std::string Const;
    Json::Raw Value;
    FIELDS(Const, Value);
};
}  // namespace

void UseTables(std::initializer_list<std::string_view> names, const std::string& replacements,
               const std::string& consts) {
    using Tables = OrderedMap<std::string, Json::Raw>;
    // Decoded on the first call and shared by the later ones, which read it but do not change it.
    static const Tables known = [] {
        Tables tables;
        Json::DecodeInto(ReadFile("tables.json"), tables);
        return tables;
    }();
    TBL::Version set = TestTables::World();
    for (const std::string_view name : names)
        TestTables::Replace(set, std::string(name), known.At(std::string(name)).json);

    Tables replaced;
    if (!replacements.empty()) Json::DecodeInto(replacements, replaced);
    if (!consts.empty()) {
        Tables values;
        Json::DecodeInto(consts, values);
        std::vector<Constant> rows;
        Json::DecodeInto(known.At("CONST").json, rows);
        for (Constant& row : rows)
            if (const Json::Raw* value = values.Find(row.Const)) row.Value = *value;
        // The table is written whole from the known rows, so this overrides a CONST given in
        // `replacements`. A name in `consts` that no row bears has no effect.
        replaced["CONST"].json = Json::Encode(rows);
    }
    for (const auto& [name, rows] : replaced) TestTables::Replace(set, name, rows.json);
    Table::Manager::Inst().Use(set);
}

}  // namespace Cases
