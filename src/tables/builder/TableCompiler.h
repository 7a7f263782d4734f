#pragma once

#include <string>

#include "tables/store/Schema.h"

namespace Table {

// The schema in the language of flatc.
std::string SchemaText(const TBL::Schema& schema);

// The FlatBuffers bytes of {"Rows":[{...}, ...]}, the same that flatc makes of it. Throws with line and column for an
// unknown column or a value of the wrong type.
std::string CompileTable(const TBL::Schema& schema, const std::string& json);

}  // namespace Table
