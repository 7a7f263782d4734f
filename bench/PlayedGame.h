#pragma once

#include <optional>

#include "app/Client.h"
#include "practice/Host.h"
#include "practice/outside/Outside.h"

// The whole game without a window, beside a practice server, for a journey to play.
class PlayedGame : public Client {
public:
    PlayedGame();
    ~PlayedGame() override { Stop(); }

    void Start() override;

    // What it plays with: the lines of the game and of the server.
    Journey journey;

private:
    std::optional<Practice::Host> host;
    Practice::Outside outside;
};
