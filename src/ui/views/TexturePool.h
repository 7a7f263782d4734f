#pragma once

#include <map>
#include <string>

#include "engine/draw/Pictures.h"

namespace App::UI {

// Pictures by resource path. One that was missing when first asked for stays none.
class TexturePool {
public:
    const Picture* Get(const std::string& path) {
        const auto [entry, isNew] = textures.try_emplace(path);
        if (isNew) entry->second = Pictures::Find(path);
        return entry->second;
    }

private:
    std::map<std::string, const Picture*> textures;
};

}  // namespace App::UI
