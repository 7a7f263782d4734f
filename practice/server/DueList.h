#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "core/json/Record.h"

namespace Practice {

class Player;

// What happens by the clock, also to players who sit idle; a page of the world's notebook, so it outlives the server. A
// handler plans it with what it has to know, and WHEN_DUE does it on the account that planned it (docs/practice.md).
struct DueList {
    static constexpr const char* PAGE = "due";

    struct Item {
        int64_t time = 0;
        int64_t uid = 0;
        std::string name;
        Json::Raw about;
        HAS_FIELDS;
    };

    std::vector<Item> items;  // the next one first
    HAS_FIELDS;

    void Add(Item item);

    using Function = std::function<void(Player&, const std::string& about)>;

    static bool Register(const std::string& name, Function function);
    static const Function& Find(const std::string& name);  // throws
};

}  // namespace Practice
