#pragma once

#include <map>
#include <string>

namespace App::UI {

// Remembers which atlases exist. Sprites know an atlas by its path, so that is what it hands out.
class AtlasPool {
public:
    void Add(const std::string& path) { Get(path); }
    // For Sprite::SetAtlas; empty, for good, when there is no such atlas.
    const std::string& Get(const std::string& path);

private:
    std::map<std::string, std::string> atlases;
};

}  // namespace App::UI

namespace Global::UI {
App::UI::AtlasPool& AtlasPool();
}
