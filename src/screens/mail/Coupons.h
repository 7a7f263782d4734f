#pragma once

#include <string>

// What a player reads who has typed a code, or the answer to a riddle, in vain.
std::string WhyNoCoupon(const std::string& result);
