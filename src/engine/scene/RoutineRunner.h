#pragma once

#include <vector>

#include "engine/scene/Routine.h"

class Component;

// The loop's list of started routines, in the order they started.
class RoutineRunner {
public:
    enum class Moment { FRAME, PHYSICS, END_OF_FRAME, BY_HAND };

    void Start(Component& owner, const Routine& routine);
    void StopAllOf(const Component& owner);
    void StopAll();

    // Those that have not ended.
    size_t Count() const { return entries.size(); }

    // Resumes those whose wait is over at this moment of the frame.
    void Resume(Moment moment);

private:
    struct Entry {
        Ref<Component> owner;
        Routine routine;
    };

    std::vector<Entry> entries;
};
