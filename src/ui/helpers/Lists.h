#pragma once

#include <algorithm>
#include <concepts>
#include <utility>

#include "engine/base/Dice.h"

namespace Util {

// Swaps two places drawn by chance, once for each element.
template <class List>
void ShuffleList(List& list) {
    const int count = static_cast<int>(list.size());
    for (int step = 0; step < count; ++step) {
        const int one = Dice::Game().Below(0, count), other = Dice::Game().Below(0, count);
        std::swap(list[one], list[other]);
    }
}

}  // namespace Util

namespace EnumerableExtensions {

// The action takes an element, or an element and its place.
template <class Sequence, class Function>
Sequence& ForEach(Sequence& sequence, Function action) {
    int place = 0;
    for (auto&& element : sequence) {
        if constexpr (std::invocable<Function, decltype(element), int>)
            action(element, place++);
        else
            action(element);
    }
    return sequence;
}

inline constexpr auto Exists = std::ranges::any_of;

}  // namespace EnumerableExtensions
