/*
 * Checks a set of tables against rules written as text and collects a description of each thing
 * that is missing. FindBrokenReferences cuts the rules into lines and words, and the second word
 * decides between CheckPresent and CheckReference. Both read the tables through ColumnOfSet, which
 * turns cells into texts, so that keys, values and the words of a rule can be compared directly.
 * Missing data is collected and the check goes on, while a rule that cannot be read throws and
 * ends it.
 */
#include "tests/support/References.h"

#include <unordered_set>

#include "tables/builder/Cells.h"

namespace Table {
namespace {

using Words = std::vector<std::string>;

// "Table.Column", "Table.Column[0]" for the first element of a vector, or "Table" for the key column.
class ColumnOfSet {
public:
    // For "ArmsBox.ClassType[0]" the table is ArmsBox, the suffix sets `firstOnly` and is cut off,
    // and ClassType is looked up. Without a dot `slot` stays 0, the first column.
    ColumnOfSet(const TBL::Version& set, std::string_view name)
        : table(*set.At(std::string(name.substr(0, name.find('.')))).buf), firstOnly(name.ends_with(FIRST)) {
        if (firstOnly) name.remove_suffix(FIRST.size());
        const size_t dot = name.find('.');
        if (dot == name.npos) return;
        const auto columns = table.schema.columns;
        // A name that is not found gives the end of the list, so `slot` equals the number of
        // columns and the next line throws.
        slot = std::ranges::find(columns, name.substr(dot + 1), &TBL::Column::name) - columns.begin();
        if (slot == std::ssize(columns)) throw GameError(Text::Format("there is no column {0}", name));
    }

    // A number that a row lacks is 0, and so is the first element of an empty vector.
    Words CellsOf(TBL::Row row) const {
        const TBL::Column& column = table.schema.columns[slot];
        Words cells = CellTexts(table.schema, row, slot);
        // Cuts the cells to one or fills in the default, so that such a column has exactly one
        // cell for each row. A vector taken whole keeps its length and may be empty.
        if (firstOnly || !column.isVector) cells.resize(1, column.kind == TBL::Kind::STRING ? "" : "0");
        return cells;
    }

    // Calls visit(row, position, value) for every value; empty texts are no values.
    template <class Visit>
    void Walk(Visit visit) const {
        for (int j = 0; j < table.RowsLength(); ++j) {
            const Words cells = CellsOf(table.Rows(j));
            for (size_t i = 0; i < cells.size(); ++i)
                if (!cells[i].empty()) visit(table.Rows(j), i, cells[i]);
        }
    }

    std::unordered_set<std::string> Values() const {
        std::unordered_set<std::string> values;
        Walk([&](TBL::Row, size_t, const std::string& value) { values.insert(value); });
        return values;
    }

    // Refers to the buffer of the set, which therefore has to outlive this object.
    const TBL::Buffer& table;

private:
    static constexpr std::string_view FIRST = "[0]";

    bool firstOnly;
    int slot = 0;
};

// The "if Column 2 13" of a rule. A vector of kinds has one for each element of the column that is checked.
struct Condition {
    // A condition column with one cell speaks for all positions; otherwise the cell at the same
    // position decides. With cells 2 and 13 and the kind 13, position 1 holds and position 0 does
    // not. A position past the end does not hold.
    bool Holds(TBL::Row row, size_t position) const {
        const Words cells = column.CellsOf(row);
        if (cells.size() == 1) position = 0;
        return position < cells.size() && std::ranges::count(kinds, cells[position]) > 0;
    }

    ColumnOfSet column;
    // A view of the rule's words, so the rule has to live as long as the condition.
    std::span<const std::string> kinds;
};

void CheckPresent(const TBL::Version& set, const Words& rule, Words& faults) {
    const auto present = ColumnOfSet(set, rule[0]).Values();
    for (const std::string& key : std::span(rule).subspan(2))
        if (!present.contains(key)) faults.push_back(rule[0] + " lacks " + key);
}

void CheckReference(const TBL::Version& set, const Words& rule, Words& faults) {
    const ColumnOfSet from(set, rule[0]);
    auto targets = ColumnOfSet(set, rule[2]).Values();

    // What follows the target is used up from the left: an optional 0, then an optional "if" with
    // a column and at least one kind. "0 if Type 1 2" leaves the column Type and the kinds 1 and
    // 2. Anything else throws.
    auto rest = std::span(rule).subspan(3);
    if (!rest.empty() && rest[0] == "0") {
        targets.insert({"0", "-1"});
        rest = rest.subspan(1);
    }
    std::optional<Condition> condition;
    if (rest.size() >= 3 && rest[0] == "if")
        condition.emplace(ColumnOfSet(set, Text::Format("{0}.{1}", from.table.schema.name, rest[1])), rest.subspan(2));
    else if (!rest.empty())
        throw GameError("this is no rule: " + Text::Join(rule, " "));

    from.Walk([&](TBL::Row row, size_t position, const std::string& value) {
        // The condition is looked at only for a value without a target; where it does not hold,
        // the rule does not apply to that row or element.
        if (targets.contains(value) || (condition && !condition->Holds(row, position))) return;
        faults.push_back(
            Text::Format("{0} of row {1}: {2} lacks {3}", rule[0], KeyText(from.table.schema, row), rule[2], value));
    });
}

}  // namespace

std::vector<std::string> FindBrokenReferences(const TBL::Version& set, const std::string& rules) {
    std::vector<std::string> faults;
    for (const std::string& line : Text::Split(rules, '\n')) {
        // Without a "#" the whole line is taken. An empty line, or one with nothing but a comment,
        // has no words and is skipped.
        const Words rule = Text::Words(line.substr(0, line.find('#')));
        if (rule.empty()) continue;
        if (rule.size() >= 3 && rule[1] == "has")
            CheckPresent(set, rule, faults);
        else if (rule.size() >= 3 && rule[1] == "->")
            CheckReference(set, rule, faults);
        else
            throw GameError("this is no rule: " + line);
    }
    return faults;
}

}  // namespace Table
