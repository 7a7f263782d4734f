/*
 * Keeps routines by name in a map that the first Add creates; stopping one by name also frees the
 * name.
 */
#include "ui/panels/CoroutineManager.h"

DESCRIBE(CoroutineManager) {}

void CoroutineManager::Add(const std::string& name, Routine routine) {
    if (!routines) routines.emplace();
    // A taken name leaves the new routine unstarted.
    if (routines->emplace(name, routine).second) Start(routine);
}

void CoroutineManager::Replace(const std::string& name, Routine routine) {
    if (routines) Del(name);
    Add(name, std::move(routine));
}

void CoroutineManager::Del(const std::string& name) {
    if (!routines) throw GameError("any_data");
    if (const auto entry = routines->extract(name)) entry.mapped().Stop();
}

void CoroutineManager::AllClear() {
    if (!routines) return;
    // The map is emptied before the first routine is stopped.
    for (const auto& [name, routine] : std::exchange(*routines, {})) routine.Stop();
}
