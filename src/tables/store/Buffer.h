#pragma once

#include <string>

#include "tables/store/Row.h"
#include "tables/store/Schema.h"

namespace TBL {

// The FlatBuffers bytes of one table, verified once so that rows can be read in place without further checks.
class Buffer {
public:
    // Throws when any offset, text or vector of a known column leads outside the bytes.
    Buffer(const Schema& schema, std::string bytes);

    int RowsLength() const { return Root().ReadLength(0); }
    // The empty row outside 0 .. RowsLength() - 1.
    Row Rows(int j) const { return Root().ReadRow(0, j); }

    const Schema& schema;
    const std::string bytes;

private:
    Row Root() const;
};

}  // namespace TBL
