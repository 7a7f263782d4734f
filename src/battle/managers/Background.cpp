/*
 * Finds the templates of places and keeps those it found, so a name is searched for again only
 * after a failure, which throws before anything is stored.
 */
#include "battle/managers/Background.h"

#include "engine/base/Service.h"

namespace App::Manager {

Template Background::LoadResource(const std::string& name) {
    if (const auto cached = cache.find(name); cached != cache.end()) return cached->second;
    const Template place = Template::Find("Background/" + name);
    if (!place) throw GameError("__not_found_texture:" + name);
    return cache[name] = place;
}

}  // namespace App::Manager

App::Manager::Background& Global::Manager::Background() {
    return Service<App::Manager::Background>();
}
