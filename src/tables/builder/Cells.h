#pragma once

#include <string>
#include <vector>

#include "tables/store/Buffer.h"

// Rows as text, for people and for checks that know a table by its name only.
namespace Table {

// The value of a column, or each element of a vector; nothing when the row lacks the column.
std::vector<std::string> CellTexts(const TBL::Schema& schema, TBL::Row row, int slot);
std::string KeyText(const TBL::Schema& schema, TBL::Row row);

// The row as it would stand in its source: {"ID": 1001, "Name": "Gatepost", "Skills": [1, 2]}.
std::string RowText(const TBL::Schema& schema, TBL::Row row);

}  // namespace Table
