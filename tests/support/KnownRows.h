#pragma once

// Rows of the tables that many tests play with.
inline constexpr int HERO = 1001, FRIEND = 1002, HELPER_IDX = 3001, PET = 9990, PET_2 = 9991, PET_3 = 9992;
inline constexpr int SWORD = 1001, HOLY = 1006, MYTHIC = 1008, HAT = 8990011, OTHER_HAT = 8990021;
