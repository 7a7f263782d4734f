#pragma once

// One thing out of a box: its place among the others, its kind, its id and how many. Other screens that show contents
// keep keys of their own in these fields.
struct BoxGoods {
    int idx = 0;
    int type = 0;  // a REWARD_TYPE
    int value = 0;
    int count = 0;
    bool isFirst = false;  // of the weapons of its grade, from legendary on
};
