/*
 * Turns typed cells into text by way of the schema, whose column order is also the slot order of a
 * row. CellTexts picks the C++ type from the column's kind, and RowText joins its results into one
 * JSON-like object.
 */
#include "tables/builder/Cells.h"

#include "core/json/Record.h"
#include "engine/base/Text.h"

namespace Table {
namespace {

template <class T>
std::vector<std::string> TextsOf(TBL::Row row, int slot, bool isVector) {
    if (!isVector) return {Text::Of(row.Read<T>(slot))};
    std::vector<std::string> texts;
    for (const T& element : row.ReadVector<T>(slot)) texts.push_back(Text::Of(element));
    return texts;
}

}  // namespace

std::vector<std::string> CellTexts(const TBL::Schema& schema, TBL::Row row, int slot) {
    // An absent column gives an empty list, not the text of a default value.
    if (!row.Holds(slot)) return {};
    const TBL::Column& column = schema.columns[slot];
    switch (column.kind) {
        case TBL::Kind::INT: return TextsOf<int>(row, slot, column.isVector);
        case TBL::Kind::LONG: return TextsOf<int64_t>(row, slot, column.isVector);
        case TBL::Kind::FLOAT: return TextsOf<float>(row, slot, column.isVector);
        case TBL::Kind::DOUBLE: return TextsOf<double>(row, slot, column.isVector);
        case TBL::Kind::BOOL: return {row.Read<bool>(slot) ? "true" : "false"};
        case TBL::Kind::STRING: return TextsOf<std::string>(row, slot, column.isVector);
    }
    return {};
}

std::string KeyText(const TBL::Schema& schema, TBL::Row row) {
    // The key is the column in slot 0, either a text or an int.
    return schema.HasTextKey() ? row.Read<std::string>(0) : std::to_string(row.Read<int>(0));
}

std::string RowText(const TBL::Schema& schema, TBL::Row row) {
    std::vector<std::string> members;
    for (int slot = 0; const TBL::Column& column : schema.columns) {
        std::vector<std::string> cells = CellTexts(schema, row, slot);
        // The slot must advance once for each column, also for a skipped one, or later names would
        // be paired with the wrong cells.
        if (!row.Holds(slot++)) continue;
        // CellTexts returns raw text, so strings get their quotes and escapes here, before the
        // join.
        if (column.kind == TBL::Kind::STRING)
            for (std::string& cell : cells) cell = Json::Encode(cell);
        members.push_back(
            Text::Format(column.isVector ? "\"{0}\": [{1}]" : "\"{0}\": {1}", column.name, Text::Join(cells, ", ")));
    }
    return "{" + Text::Join(members, ", ") + "}";
}

}  // namespace Table
