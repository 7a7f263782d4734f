#pragma once

#include <string>
#include <string_view>

// A scene is the template scenes/NAME. Its root and the root's children all become roots of the world.
namespace Scenes {

// Asks for a scene, also for the running one; of several asked for in one frame the last holds. At the end of the frame
// every root that is not persistent is switched off, then destroyed, and then the new nodes are made.
// Throws when there is no such scene.
void Load(std::string_view name);

// A scene was asked for and does not stand yet.
bool IsLoading();

// Empty before the first scene. The old nodes still read the old name while they go.
const std::string& ActiveName();

}  // namespace Scenes
