/*
 * Teaches a journey the words of the server, the panels and the game, then starts a headless
 * client with a practice server behind it.
 */
#include "bench/PlayedGame.h"

#include "app/JourneyWords.h"
#include "practice/JourneyLines.h"
#include "ui/panels/PanelLines.h"

namespace {

Options Headless() {
    Options options;
    options.headless = true;
    return options;
}

}  // namespace

PlayedGame::PlayedGame() : Client(Headless()), journey(*this, "") {
    // The host is empty until Start, so the server is passed as a function that each line calls
    // when it runs.
    Practice::TeachServerLines(journey, [this]() -> Practice::Server& { return host->server; });
    App::UI::TeachPanelLines(journey);
    TeachGameWords(journey, *this);
}

void PlayedGame::Start() {
    Client::Start();
    // A later start keeps the same server and attaches it to the engine that now runs.
    if (!host) host.emplace(Practice::Server::Options{}, Practice::Host::Way::DIRECT);
    host->Attach();
    outside.Attach(&host->server);
}
