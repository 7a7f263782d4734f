/*
 * Follows FlatBuffers offsets in place and checks only the vector index, so the bytes must have
 * been verified before.
 */
#include "tables/store/Row.h"

#include "engine/base/Error.h"

namespace TBL {

int Row::ReadLength(int slot) const {
    const uint8_t* field = Field(slot);
    return field ? Load<int32_t>(Follow(field)) : 0;
}

Row Row::ReadRow(int slot, int j) const {
    const uint8_t* element = Element(slot, j, sizeof(uint32_t));
    return element ? Row(Follow(element)) : Row();
}

const uint8_t* Row::Element(int slot, int j, size_t width) const {
    const uint8_t* field = Field(slot);
    if (!field) return nullptr;
    const uint8_t* vector = Follow(field);
    // Elements follow the four-byte count: with width 4, element 2 starts at byte 12.
    return j >= 0 && j < Load<int32_t>(vector) ? vector + sizeof(uint32_t) + j * width : nullptr;
}

const uint8_t* Row::Follow(const uint8_t* offset) {
    // An offset counts from its own position, not from the start of the buffer.
    return offset + Load<uint32_t>(offset);
}

std::string_view Row::LoadText(const uint8_t* offset) {
    const uint8_t* text = Follow(offset);
    // The view points into the buffer and must not outlive it.
    return {reinterpret_cast<const char*>(text + sizeof(uint32_t)), Load<uint32_t>(text)};
}

void Row::ThrowEmpty() {
    throw NullError("a column of the empty row was read");
}

}  // namespace TBL
