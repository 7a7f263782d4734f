#pragma once

#include <functional>

#include "engine/draw/Label.h"
#include "engine/scene/Node.h"

// The seconds that the player has for a choice: a moment of peace, then a count on a label, and at its end the cave
// chooses.
class CaveCountdown {
public:
    // On a component that is shown; it ends silently when that is hidden.
    void Start(Component& screen, const Ref<Label>& label, std::function<void()> end);
    void Stop();

private:
    static Routine Run(Ref<Label> label, std::function<void()> end);

    Routine running;
    Lease<Label> shown;
};
