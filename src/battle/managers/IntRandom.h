#pragma once

#include "core/pools/ShuffleList.h"
#include "engine/base/Ref.h"

namespace App::Manager {

// A shuffle bag: every value of a range once, in random order, and then all of them again. It keeps streaks short.
// The values are laid out at the first draw, so a bag that nobody draws from costs nothing.
class IntRandom : public Object {
public:
    // Empty until Init.
    explicit IntRandom(int key = 0) : key(key) {}
    IntRandom(int begin, int end, int step) { Init(begin, end, step); }

    // Starts a new cycle over begin, begin + step ... up to and including end.
    void Init(int begin, int end, int step);

    int Next();

    // Looks at a value of this cycle without drawing it.
    int GetValue(int index);

    int Pos() const { return pos; }
    int Count() const { return count; }
    int Key() const { return key; }

private:
    Core::ShuffleList<int> values;
    int key = 0;
    int pos = 0;
    int begin = 0;
    int end = 0;
    int step = 1;
    int count = 0;
};

}  // namespace App::Manager
