/*
 * Checks a table's bytes before rows are read from them, because Row follows offsets without
 * testing them. The Buffer constructor runs TableVerifier once: it goes from the root to the
 * vector in slot 0, then through each row and the columns that the schema lists. An offset is
 * followed only after the verifier has accepted it, and the first failure ends the walk. Root()
 * and the row readers then rely on that result.
 */
#include "tables/store/Buffer.h"

#include <flatbuffers/flatbuffers.h>

#include "engine/base/Error.h"

namespace TBL {
namespace {

using flatbuffers::voffset_t;

size_t WidthOf(Kind kind) {
    // A text column holds a four-byte offset, so STRING falls under 4.
    return kind == Kind::BOOL ? 1 : kind == Kind::LONG || kind == Kind::DOUBLE ? 8 : 4;
}

// Walks a whole buffer with the FlatBuffers verifier, led by a schema.
class TableVerifier {
public:
    TableVerifier(const Schema& schema, const std::string& bytes)
        : schema(schema),
          start(reinterpret_cast<const uint8_t*>(bytes.data())),
          verifier(start, bytes.size()),
          textsLeft(bytes.size()) {}

    bool Verify() {
        const uint8_t* root = Follow(start);
        if (!root || !verifier.VerifyTableStart(root)) return false;
        const uint8_t* field = FieldOf(root, 0);
        // A table without a rows vector is valid and counts as having no rows.
        if (!field) return true;
        const uint8_t* rows = VectorAt(field, sizeof(uint32_t));
        return rows && AllElements(rows, [this](const uint8_t* row) { return VerifyRow(row); });
    }

private:
    static const uint8_t* FieldOf(const uint8_t* table, size_t slot) {
        const voffset_t entry = flatbuffers::FieldIndexToOffset(static_cast<voffset_t>(slot));
        return reinterpret_cast<const flatbuffers::Table*>(table)->GetAddressOf(entry);
    }

    // Null when the offset or what it leads to lies outside.
    const uint8_t* Follow(const uint8_t* at) const {
        const flatbuffers::uoffset_t offset = verifier.VerifyOffset(at - start);
        return offset ? at + offset : nullptr;
    }

    const uint8_t* VectorAt(const uint8_t* field, size_t width) const {
        const uint8_t* vector = Follow(field);
        return vector && verifier.VerifyVectorOrString(vector, width) ? vector : nullptr;
    }

    template <class Check>
    bool AllElements(const uint8_t* offsets, Check check) {
        const uint32_t count = flatbuffers::ReadScalar<uint32_t>(offsets);
        // Starts at 1 to step over the count: the first offset stands 4 bytes in.
        for (size_t j = 1; j <= count; ++j) {
            const uint8_t* target = Follow(offsets + j * sizeof(uint32_t));
            if (!target || !check(target)) return false;
        }
        return true;
    }

    bool VerifyRow(const uint8_t* row) {
        if (!verifier.VerifyTableStart(row)) return false;
        for (size_t slot = 0; slot < schema.columns.size(); ++slot) {
            const uint8_t* field = FieldOf(row, slot);
            // A column may be missing from a row; Row then reads it as its default value.
            if (field && !VerifyColumn(schema.columns[slot], field)) return false;
        }
        // Leaves the row's nesting level again; otherwise sibling rows would add up to the
        // verifier's depth limit.
        return verifier.EndTable();
    }

    bool VerifyColumn(const Column& column, const uint8_t* field) {
        const bool isText = column.kind == Kind::STRING;
        if (!column.isVector)
            return isText ? VerifyText(Follow(field)) : verifier.Verify(field - start, WidthOf(column.kind));
        const uint8_t* vector = VectorAt(field, WidthOf(column.kind));
        return vector && (!isText || AllElements(vector, [this](const uint8_t* text) { return VerifyText(text); }));
    }

    bool VerifyText(const uint8_t* text) {
        // Each check uses up one text, even when the text is shared; the budget is one per byte of
        // the buffer.
        return text && textsLeft-- > 0 && verifier.VerifyString(reinterpret_cast<const flatbuffers::String*>(text));
    }

    const Schema& schema;
    const uint8_t* start;
    flatbuffers::Verifier verifier;
    size_t textsLeft;  // rows that all share one long vector of texts would otherwise keep us here for hours
};

}  // namespace

Buffer::Buffer(const Schema& schema, std::string bytes) : schema(schema), bytes(std::move(bytes)) {
    // The size is tested first because the verifier asserts on that limit. The parameter was moved
    // from, so the member must be read here.
    if (this->bytes.size() >= FLATBUFFERS_MAX_BUFFER_SIZE || !TableVerifier(schema, this->bytes).Verify())
        throw GameError("the buffer of table " + std::string(schema.name) + " is damaged");
}

Row Buffer::Root() const {
    const auto* start = reinterpret_cast<const uint8_t*>(bytes.data());
    return Row(start + flatbuffers::ReadScalar<uint32_t>(start));
}

}  // namespace TBL
