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

    // Each item that is picked moves to the back.
    void Shuffle() {
        for (int left = static_cast<int>(this->size()); left > 0; --left) {
            const auto picked = this->begin() + Dice::Game().Below(0, left);
            std::rotate(picked, picked + 1, this->end());
        }
    }
};

}  // namespace Core
