#pragma once
#include <algorithm>
#include <vector>

#include "engine/base/Dice.h"

namespace Core {

// A list that can shuffle itself.
template <class T>
class ShuffleList : public std::vector<T> {
public:
    using std::vector<T>::vector;

    // Every order is as likely as any other.
    void Shuffle() {
        for (int left = static_cast<int>(this->size()); left > 1; --left)
            std::swap((*this)[Dice::Game().Below(0, left)], (*this)[left - 1]);
    }
};

}  // namespace Core
