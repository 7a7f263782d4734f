#pragma once

// The life of one run of the engine. When it ends, components hear OnQuit, every node is destroyed and every service
// ends, so that another run in the same process starts from nothing.
class Engine {
public:
    Engine();
    ~Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;
};
