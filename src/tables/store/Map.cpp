/*
 * Builds and searches a hash table with open addressing. The constructor sizes the slots and adds
 * the rows in file order; a search starts at the key's home slot and steps on until it meets the
 * key or an empty slot. Rows are not removed again, so an empty slot proves that the key is
 * absent.
 */
#include "tables/store/Map.h"

#include <bit>

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "tables/store/Buffer.h"

namespace TBL {
namespace {

int HashOf(std::string_view key) {
    return static_cast<int>(std::hash<std::string_view>()(key));
}

}  // namespace

RowIndex::RowIndex(std::shared_ptr<const Buffer> table) : buffer(std::move(table)), count(buffer->RowsLength()) {
    // At most half full, so that a search ends after a step or two.
    slots.resize(std::bit_ceil(2 * static_cast<size_t>(count) + 2));
    // Three rows give 2 * 3 + 2 = 8 slots, mask 7 and shift 29, so Home keeps the top three bits.
    mask = static_cast<uint32_t>(slots.size() - 1);
    shift = 32 - std::countr_zero(slots.size());
    for (int j = 0; j < count; ++j) Add(buffer->Rows(j));
}

void RowIndex::Add(Row row) {
    const auto addUnder = [&](auto key, int code) {
        if (Search(key)) throw GameError(Text::Format("key already present in {0}: {1}", buffer->schema.name, key));
        Place(row, code);
    };
    if (!buffer->schema.HasTextKey()) return addUnder(row.Read<int>(0), row.Read<int>(0));
    // A missing text key would pass for an empty text; a missing int key counts as 0.
    if (!row.Holds(0)) throw GameError(Text::Format("a row of {0} has no key", buffer->schema.name));
    const auto key = row.Read<std::string_view>(0);
    addUnder(key, HashOf(key));
}

void RowIndex::Place(Row row, int code) {
    uint32_t at = Home(code);
    while (slots[at].row) at = (at + 1) & mask;
    slots[at] = {row, code};
}

Row RowIndex::Search(std::string_view key) const {
    const int code = HashOf(key);
    for (uint32_t at = Home(code);; at = (at + 1) & mask) {
        const Slot& slot = slots[at];
        // Different texts can share a code, so the text itself decides.
        if (!slot.row || (slot.code == code && slot.row.Read<std::string_view>(0) == key)) return slot.row;
    }
}

Row RowIndex::RowAt(int position) const {
    const Row row = buffer->Rows(position);
    if (!row) throw GameError(Text::Format("{0} has no row at position {1}", buffer->schema.name, position));
    return row;
}

void RowIndex::ThrowUnknown(int key) const {
    ThrowUnknown(std::to_string(key));
}

void RowIndex::ThrowUnknown(std::string_view key) const {
    throw GameError(Text::Format("key not found in {0}: {1}", buffer->schema.name, key));
}

}  // namespace TBL
