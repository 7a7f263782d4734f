#include "engine/scene/Engine.h"

#include "engine/base/Inbox.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/scene/Loop.h"
#include "engine/scene/World.h"

Engine::Engine() {
    // These services are made first and end last: the destructors of others may log, read the time and destroy nodes.
    Log::Listeners();
    Time::Real();
    World::Get();
    Loop::FrameRate();
}

Engine::~Engine() {
    World::Get().CallAll([](Component& component) { component.OnQuit(); });
    World::Get().Clear();
    Services::EndAll();
    Inbox::Discard();
}
