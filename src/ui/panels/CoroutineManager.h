#pragma once

#include <map>
#include <optional>

#include "engine/scene/Component.h"

// Runs routines under names, on the UI root, until the scene changes. One that has ended keeps its name.
class CoroutineManager : public Component {
    COMPONENT(CoroutineManager, Component)

    // Nothing when the name is taken.
    void Add(const std::string& name, Routine routine);
    // Stops the one of that name first.
    void Replace(const std::string& name, Routine routine);
    // Throws "any_data" before the first Add.
    void Del(const std::string& name);
    void AllClear();

    void OnDestroy() override { routines.reset(); }

private:
    std::optional<std::map<std::string, Routine>> routines;
};
