#pragma once

#include <deque>

namespace App::Net {

// Tells the running battle about each store event once in a run of the client, three seconds apart.
class EventAnnouncer {
public:
    void Start() { started = true; }
    void Step(float dt);

private:
    void AnnounceNext();

    bool started = false;
    bool playerLoaded = false;
    bool walking = false;
    float wait = 0;
    std::deque<int> ahead;  // the rest of the list that is being walked
};

}  // namespace App::Net
