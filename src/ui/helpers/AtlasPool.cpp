/*
 * Asks Resources about a path on its first use and keeps the answer in a std::map, whose
 * references survive later insertions.
 */
#include "ui/helpers/AtlasPool.h"

#include "engine/base/Service.h"
#include "engine/content/Resources.h"

const std::string& App::UI::AtlasPool::Get(const std::string& path) {
    const auto [entry, isNew] = atlases.try_emplace(path);
    if (isNew && Resources::IsAtlas(path)) entry->second = path;
    return entry->second;
}

App::UI::AtlasPool& Global::UI::AtlasPool() {
    return Service<App::UI::AtlasPool>();
}
