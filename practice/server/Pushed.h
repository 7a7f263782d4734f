#pragma once

#include <cstdint>
#include <string>

namespace Practice {

// What a handler has to tell one account's client unasked.
struct Pushed {
    int64_t uid = 0;
    std::string api;
    std::string members;  // JSON
};

}  // namespace Practice
