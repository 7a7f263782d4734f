#pragma once

#include <string>

#include "engine/scene/Node.h"

namespace App::Manager {

// The name of the running scene and the roots under which its objects stand. Each scene sets them at its start.
class Scene {
public:
    // The scene loader as the battle knows it.
    class Clock {
    public:
        virtual ~Clock() = default;
        virtual float deltaTime() const = 0;
    };

    const std::string& Now() const { return now; }

    // The game begins with the logo: any other first scene is replaced by it, and the answer is false.
    bool SetNow(std::string name);

    // The unscaled frame time; the engine's own while there is no loader.
    float deltaTime() const;

    Ref<Node> GoPool;   // pooled battle objects wait here, and the units' bodies stand here
    Ref<Node> GoLocal;  // what stands here goes back to its pool when a battle ends
    Ref<Node> UiPool;   // pooled interface objects wait here
    Lease<Clock> Time;

private:
    std::string now;
};

}  // namespace App::Manager

namespace Global::Manager {
App::Manager::Scene& Scene();
}
