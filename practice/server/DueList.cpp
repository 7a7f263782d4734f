#include "practice/server/DueList.h"

#include <unordered_map>

#include "engine/base/Error.h"

namespace Practice {
namespace {

std::unordered_map<std::string, DueList::Function>& All() {
    static std::unordered_map<std::string, DueList::Function> all;
    return all;
}

}  // namespace

bool DueList::Register(const std::string& name, Function function) {
    if (!All().emplace(name, std::move(function)).second) throw GameError("Two things are due by the name " + name);
    return true;
}

const DueList::Function& DueList::Find(const std::string& name) {
    const auto found = All().find(name);
    if (found == All().end()) throw GameError("Nobody does what is due: " + name);
    return found->second;
}

}  // namespace Practice
