#pragma once

#include <compare>

#include "engine/base/NamedEnum.h"

// A NAMED_ENUM whose values are the numbers of a table's column: they compare with an int as they are, and +NAME is the
// number.
#define NAMED_NUMBERS(Name, ...)                                         \
    NAMED_ENUM(Name, __VA_ARGS__);                                       \
    constexpr bool operator==(Name named, int number) {                  \
        return static_cast<int>(named) == number;                        \
    }                                                                    \
    constexpr std::strong_ordering operator<=>(Name named, int number) { \
        return static_cast<int>(named) <=> number;                       \
    }                                                                    \
    constexpr int operator+(Name named) {                                \
        return static_cast<int>(named);                                  \
    }                                                                    \
    static_assert(true)
