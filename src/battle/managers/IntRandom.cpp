/*
 * Deals out a range in random order. Init only fixes the range; GetValue lays out and shuffles the
 * values when first asked, and Next draws through it, so a look ahead and the later draw agree.
 */
#include "battle/managers/IntRandom.h"

namespace App::Manager {

void IntRandom::Init(int first, int last, int stride) {
    if (stride < 1) throw GameError("__out_of_range");
    begin = first;
    end = last;
    step = stride;
    // Counted in 64 bits, as end - begin can exceed an int. From 1 to 10 by 4 gives 9 / 4 + 1 = 3
    // values: 1, 5 and 9.
    count = begin > end ? 0 : static_cast<int>((int64_t{end} - begin) / step + 1);
    values.clear();
    pos = 0;
}

int IntRandom::Next() {
    if (count > 0 && pos == count) Init(begin, end, step);
    const int value = GetValue(pos);
    ++pos;
    return value;
}

int IntRandom::GetValue(int index) {
    if (index < 0 || index >= count) throw GameError("__out_of_range");
    if (values.empty()) {
        values.resize(count);
        for (int i = 0; i < count; ++i) values[i] = begin + i * step;
        values.Shuffle();
    }
    return values[index];
}

}  // namespace App::Manager
