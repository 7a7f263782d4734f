#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "tables/store/Row.h"

namespace TBL {

class Buffer;

// The rows of one table in file order with a hash index over their keys; what all keyed maps share.
class RowIndex {
public:
    // Throws when two rows have one key or a row lacks its text key.
    explicit RowIndex(std::shared_ptr<const Buffer> buffer);

    int Count() const { return count; }
    bool IsEmpty() const { return count == 0; }

protected:
    // The empty row when there is no such key.
    Row Search(int key) const {
        for (uint32_t at = Home(key);; at = (at + 1) & mask) {
            if (!slots[at].row || slots[at].code == key) return slots[at].row;
        }
    }
    Row Search(std::string_view key) const;

    Row RowAt(int position) const;
    [[noreturn]] void ThrowUnknown(int key) const;
    [[noreturn]] void ThrowUnknown(std::string_view key) const;

private:
    struct Slot {
        Row row;
        int code = 0;  // the key itself, or the hash of a text key
    };

    uint32_t Home(int code) const { return (static_cast<uint32_t>(code) * 0x9E3779B1u) >> shift; }
    void Add(Row row);
    void Place(Row row, int code);

    std::shared_ptr<const Buffer> buffer;
    std::vector<Slot> slots;
    int count = 0;
    uint32_t mask = 0;
    int shift = 0;
};

// One table by its key column. Walking it gives (key, row) in file order: for (auto [id, row] : map).
// Reading rows needs the header of their view ("tables/rows/CArms.h"); testing and counting does not.
template <class Key, class View>
class Map : public RowIndex {
public:
    using StoredKey = std::conditional_t<std::is_same_v<Key, int>, int, std::string>;
    using RowIndex::RowIndex;

    bool Contains(Key key) const { return static_cast<bool>(Search(key)); }

    // Throws for an unknown key.
    View operator[](Key key) const { return At(key); }
    View At(Key key) const {
        const Row row = Search(key);
        if (!row) ThrowUnknown(key);
        return View(row);
    }

    // The empty row for an unknown key.
    View Find(Key key) const { return View(Search(key)); }

    // By position in the file; throws outside 0 .. Count() - 1.
    View ValueAt(int position) const { return View(RowAt(position)); }
    StoredKey KeyAt(int position) const { return RowAt(position).template Read<StoredKey>(0); }

    std::vector<View> Values() const {
        std::vector<View> rows;
        rows.reserve(Count());
        for (int i = 0; i < Count(); ++i) rows.push_back(ValueAt(i));
        return rows;
    }

    std::vector<StoredKey> Keys() const {
        std::vector<StoredKey> keys;
        keys.reserve(Count());
        for (int i = 0; i < Count(); ++i) keys.push_back(KeyAt(i));
        return keys;
    }

    struct Iterator {
        const Map* map;
        int position;

        std::pair<StoredKey, View> operator*() const { return {map->KeyAt(position), map->ValueAt(position)}; }
        void operator++() { ++position; }
        bool operator==(const Iterator&) const = default;
    };
    Iterator begin() const { return {this, 0}; }
    Iterator end() const { return {this, Count()}; }
};

template <class View>
using IntMap = Map<int, View>;
template <class View>
using TextMap = Map<std::string_view, View>;

}  // namespace TBL
