#pragma once

#include <span>
#include <string_view>

namespace TBL {

enum class Kind { INT, LONG, FLOAT, DOUBLE, BOOL, STRING };

struct Column {
    std::string_view name;
    Kind kind;
    bool isVector;
};

// The columns of one table in slot order, as its file in tables/schema gives them. The first is the key.
struct Schema {
    std::string_view name;
    std::span<const Column> columns;

    bool HasTextKey() const { return columns[0].kind == Kind::STRING; }

    // Every table of a set, in the order in which the maps are built.
    static std::span<const Schema> All();
    static const Schema* Find(std::string_view name);
};

}  // namespace TBL
