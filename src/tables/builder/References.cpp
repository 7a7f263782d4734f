/*
 * Checks a table set against text rules, one on each line. Each rule names columns through
 * ColumnOfSet, which compares cells as text, so columns of different kinds can be matched. Broken
 * references are collected and returned together, while a malformed rule or an unknown column
 * throws at once.
 */
#include "tables/builder/References.h"

#include <unordered_set>

#include "tables/builder/Cells.h"

namespace Table {
namespace {

// "Table.Column", or "Table" for its key column.
class ColumnOfSet {
public:
    // Without a dot, find gives npos and substr takes the whole name. The buffer is held by
    // reference, so the set must outlive this object.
    ColumnOfSet(const TBL::Version& set, const std::string& name) : table(*set.At(name.substr(0, name.find('.'))).buf) {
        const size_t dot = name.find('.');
        if (dot == name.npos) return;
        const auto columns = table.schema.columns;
        // A name that is not found gives the number of columns as slot, which the next line tests
        // for.
        slot = std::ranges::find(columns, std::string_view(name).substr(dot + 1), &TBL::Column::name) - columns.begin();
        if (slot == std::ssize(columns)) throw GameError("there is no column " + name);
    }

    // Calls visit(row, value) for every value. A number that a row lacks is 0; empty texts are no values.
    template <class Visit>
    void Walk(Visit visit) const {
        const TBL::Column& column = table.schema.columns[slot];
        for (int j = 0; j < table.RowsLength(); ++j) {
            const TBL::Row row = table.Rows(j);
            // CellTexts gives nothing for an absent cell, so an absent single INT is passed on as
            // "0" here. Absent vectors and other kinds are not visited.
            if (!row.Holds(slot) && !column.isVector && column.kind == TBL::Kind::INT) visit(row, "0");
            for (const std::string& value : CellTexts(table.schema, row, slot))
                if (!value.empty()) visit(row, value);
        }
    }

    std::unordered_set<std::string> Values() const {
        std::unordered_set<std::string> values;
        Walk([&](TBL::Row, const std::string& value) { values.insert(value); });
        return values;
    }

    const TBL::Buffer& table;
    int slot = 0;
};

using Words = std::vector<std::string>;

void CheckPresent(const TBL::Version& set, const Words& rule, std::vector<std::string>& faults) {
    const auto present = ColumnOfSet(set, rule[0]).Values();
    // The first two words are the column and "has"; the rest are the wanted values, so "Arms.ID
    // has 1 2" looks for 1 and 2.
    for (const std::string& key : std::span(rule).subspan(2))
        if (!present.contains(key)) faults.push_back(rule[0] + " lacks " + key);
}

void CheckReference(const TBL::Version& set, const Words& rule, std::vector<std::string>& faults) {
    auto targets = ColumnOfSet(set, rule[2]).Values();
    // A fourth word, "0", lets the column hold 0 or -1 without a matching target.
    if (rule.size() > 3) targets.insert({"0", "-1"});
    const ColumnOfSet from(set, rule[0]);
    from.Walk([&](TBL::Row row, const std::string& value) {
        if (targets.contains(value)) return;
        faults.push_back(
            Text::Format("{0} of row {1}: {2} lacks {3}", rule[0], KeyText(from.table.schema, row), rule[2], value));
    });
}

}  // namespace

std::vector<std::string> FindBrokenReferences(const TBL::Version& set, const std::string& rules) {
    std::vector<std::string> faults;
    for (const std::string& line : Text::Split(rules, '\n')) {
        // Cuts off what follows a '#'; with none, the whole line stays. Lines left without words
        // are skipped.
        const Words rule = Text::Words(line.substr(0, line.find('#')));
        if (rule.empty()) continue;
        if (rule.size() >= 3 && rule[1] == "has")
            CheckPresent(set, rule, faults);
        else if ((rule.size() == 3 || (rule.size() == 4 && rule[3] == "0")) && rule[1] == "->")
            CheckReference(set, rule, faults);
        else
            throw GameError("this is no rule: " + line);
    }
    return faults;
}

}  // namespace Table
