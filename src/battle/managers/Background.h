#pragma once

#include <string>
#include <unordered_map>

#include "engine/content/Template.h"

namespace App::Manager {

// The templates of the places, by their name below "Background/".
class Background {
public:
    // Throws when there is none.
    Template LoadResource(const std::string& name);

private:
    std::unordered_map<std::string, Template> cache;
};

}  // namespace App::Manager

namespace Global::Manager {
App::Manager::Background& Background();
}
