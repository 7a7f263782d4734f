#include <filesystem>
#include <iostream>

#include "app/Client.h"
#include "engine/base/Log.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Display.h"
#include "engine/scene/Loop.h"

namespace {
constexpr double SECONDS_UNWATCHED = 30, SECONDS_OF_A_TEMPLATE = 1;

int PlayJourney(Client& client, const Options& options) {
    Journey journey(client, options.shots);
    const std::string failure = journey.Play(ReadWholeFile(options.script), options.script);
    if (failure.empty())
        std::cout << options.script << ": every line held\n";
    else
        std::cerr << failure << "\nThe screen at that moment: " << options.shots << "/failure.png\n";
    return failure.empty() ? 0 : 1;
}

// With nobody at the screen: a line for each thing that happens, and a picture at the end.
void PlayUnwatched(Client& client, const Options& options) {
    Log::PrintPlainLines(true);
    const double seconds = options.templatePath.empty() ? SECONDS_UNWATCHED : SECONDS_OF_A_TEMPLATE;
    std::string scene;
    for (double played = 0; played < seconds && !Loop::IsQuitting(); played += Loop::FRAME_SECONDS) {
        client.Step();
        if (scene != Scenes::ActiveName()) Log::Info("Scene " + (scene = Scenes::ActiveName()));
    }
    std::filesystem::create_directories(options.shots);
    Display::SavePng(options.shots + "/end.png");
    std::cout << "The screen at the end: " << options.shots << "/end.png\n";
}

int Run(const Options& options) {
    Client client(options);
    if (!options.script.empty()) return PlayJourney(client, options);

    client.Start();
    client.Begin();
    if (client.IsHeadless())
        PlayUnwatched(client, options);
    else
        while (!Loop::IsQuitting()) client.Step();
    return 0;
}
}  // namespace

int main(int count, char** arguments) try {
    const Options options = Options::Parse({arguments + 1, arguments + count});
    if (!options.help) return Run(options);
    std::cout << Options::USAGE;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 2;
}
