/*
 * Keeps one handler for each operation name and reports the listed operations that have none.
 */
#include "practice/server/Handlers.h"

namespace Practice::Handlers {
namespace {

// Gathered from src/net by cmake/Operations.cmake.
constexpr const char* OPERATIONS[] = {
#include "practice/Operations.inc"
};

std::unordered_map<std::string, Function>& All() {
    // Inside a function, so that it exists by the first Add, even ahead of main().
    static std::unordered_map<std::string, Function> all;
    return all;
}

}  // namespace

bool Add(const std::string& api, Function function) {
    if (!All().emplace(api, std::move(function)).second) throw GameError("Two handlers answer " + api);
    return true;
}

const Function* Find(const std::string& api) {
    const auto found = All().find(api);
    // The pointer outlives later Adds, as an unordered_map does not move its elements.
    return found == All().end() ? nullptr : &found->second;
}

std::vector<std::string> Missing() {
    std::vector<std::string> missing;
    for (const char* api : OPERATIONS)
        if (!Find(api)) missing.push_back(api);
    return missing;
}

}  // namespace Practice::Handlers
