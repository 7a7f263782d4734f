/*
 * Keeps planned items sorted by time and, in one table for the whole program, the functions that
 * carry them out by name.
 */
#include "practice/server/DueList.h"

#include <unordered_map>

#include "engine/base/Error.h"

namespace Practice {

FIELDS_OF(DueList::Item, time, uid, name, about);
FIELDS_OF(DueList, items);

namespace {

std::unordered_map<std::string, DueList::Function>& All() {
    // Made on first use, so that Register also works from static initializers elsewhere.
    static std::unordered_map<std::string, DueList::Function> all;
    return all;
}

}  // namespace

void DueList::Add(Item item) {
    // Goes behind items of the same time: a 7 added to 5, 7, 9 lands before the 9.
    const auto later = std::ranges::upper_bound(items, item.time, {}, &Item::time);
    items.insert(later, std::move(item));
}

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
