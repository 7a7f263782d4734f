#pragma once

#include <unordered_map>

#include "battle/managers/IntRandom.h"

namespace App::Manager {

using IntRandomMap = std::unordered_map<int, Ref<IntRandom>>;

// The shuffle bags that all battles share.
class Random {
public:
    struct CHelper {
        IntRandom Open{1, 10000, 1};  // whether the helper finds a bonus box
        IntRandom Diamond{1, 10000, 1};
    };

    // Draws from 1 to 10000.
    int ArmBox() { return armBox.Next(); }

    CHelper& Helper() { return helper; }

    // The bag of 1 to 100 from which all units of one id draw their critical hits.
    Ref<IntRandom> GetCritical(int key);

private:
    IntRandomMap criticalMap;
    IntRandom armBox{1, 10000, 1};
    CHelper helper;
};

}  // namespace App::Manager

namespace Global::Manager {
App::Manager::Random& Random();
}
