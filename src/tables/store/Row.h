#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <vector>

namespace TBL {

// A view of one row, read in place from its table's verified buffer; pass it by value. The view of each table
// ("tables/rows/CArms.h") adds its columns:
//   a number   row.Grade()                                  0 when the row lacks it
//   a text     row.Name(), row.HasName()                    "" and false when the row lacks it
//   a vector   row.Seq(j), row.SeqLength(), row.Seq()       0 or "" outside the vector; Seq() is a copy of all
// row.NameView() and row.CopySeq(to) read the same without new memory, for what runs in every frame.
// A view made without arguments is the empty row: it tests false, and reading a column throws NullError.
class Row {
public:
    Row() = default;
    explicit Row(const uint8_t* table) : table(table) {}

    explicit operator bool() const { return table != nullptr; }
    bool operator==(const Row&) const = default;

    // Columns by slot, for the generated views and for code that follows a Schema.
    bool Holds(int slot) const { return Field(slot) != nullptr; }
    int ReadLength(int slot) const;

    template <class T>
    T Read(int slot) const {
        const uint8_t* field = Field(slot);
        return field ? Load<T>(field) : T{};
    }

    template <class T>
    T ReadElement(int slot, int j) const {
        const uint8_t* element = Element(slot, j, std::is_arithmetic_v<T> ? sizeof(T) : sizeof(uint32_t));
        return element ? Load<T>(element) : T{};
    }

    template <class T>
    std::vector<T> ReadVector(int slot) const {
        std::vector<T> elements;
        ReadInto(slot, elements);
        return elements;
    }

    template <class T>
    void ReadInto(int slot, std::vector<T>& elements) const {
        elements.resize(ReadLength(slot));
        for (size_t j = 0; j < elements.size(); ++j) elements[j] = ReadElement<T>(slot, static_cast<int>(j));
    }

    // The row that an element of a vector of tables points to.
    Row ReadRow(int slot, int j) const;

private:
    template <class T>
    static T Load(const uint8_t* at) {
        if constexpr (std::is_same_v<T, bool>) {
            return *at != 0;
        } else if constexpr (std::is_arithmetic_v<T>) {
            T value;
            std::memcpy(&value, at, sizeof value);
            return value;
        } else {
            return T(LoadText(at));
        }
    }

    const uint8_t* Field(int slot) const {
        if (!table) ThrowEmpty();
        const uint8_t* vtable = table - Load<int32_t>(table);
        const int entry = 4 + 2 * slot;
        const int offset = entry < Load<uint16_t>(vtable) ? Load<uint16_t>(vtable + entry) : 0;
        return offset ? table + offset : nullptr;
    }

    const uint8_t* Element(int slot, int j, size_t width) const;
    static const uint8_t* Follow(const uint8_t* offset);
    static std::string_view LoadText(const uint8_t* offset);
    [[noreturn]] static void ThrowEmpty();

    const uint8_t* table = nullptr;
};

}  // namespace TBL
