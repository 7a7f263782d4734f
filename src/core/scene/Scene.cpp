/*
 * Holds the running scene's name, makes the logo come first and supplies the frame time.
 */
#include "core/scene/Scene.h"

#include "engine/base/Service.h"
#include "engine/base/Time.h"
#include "engine/content/Scenes.h"

namespace App::Manager {

bool Scene::SetNow(std::string name) {
    if (now.empty() && name != "Logo") {
        Guard("Scene.SetNow", [] { Scenes::Load("Logo"); });
        // `now` stays empty, so other scenes are turned away until "Logo" reports itself.
        return false;
    }
    now = std::move(name);
    return true;
}

float Scene::deltaTime() const {
    // The member Time hides the engine's Time here, hence the leading colons.
    return Time ? Time->deltaTime() : ::Time::UnscaledDelta();
}

}  // namespace App::Manager

App::Manager::Scene& Global::Manager::Scene() {
    return Service<App::Manager::Scene>();
}
