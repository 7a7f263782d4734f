#include <filesystem>
#include <iostream>

#include "app/Client.h"
#include "app/JourneyWords.h"
#include "core/settings/Settings.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/content/Scenes.h"
#include "engine/draw/Display.h"
#include "engine/scene/Loop.h"
#include "practice/Host.h"
#include "practice/JourneyLines.h"
#include "practice/outside/Outside.h"
#include "practice/outside/OutsideLines.h"
#include "ui/panels/PanelLines.h"

namespace {
constexpr double SECONDS_UNWATCHED = 30, SECONDS_OF_A_TEMPLATE = 1;

// Friday, 1 January 2027, noon in the server's zone: no journey meets a midnight by chance.
constexpr double DATE_OF_JOURNEYS = 1'798'772'400;

// The client with the practice server beside it, unless the settings name a server.
class PracticeClient : public Client {
public:
    using Client::Client;
    ~PracticeClient() override { Stop(); }  // the game still calls the stand-ins while it ends

    void Start() override {
        Client::Start();
        keepsRealPace = NamesServer();
        if (!keepsRealPace && !host) StartServer();
        if (host) host->Attach();
        if (!outside) StartOutside();
        outside->Attach(host ? &host->server : nullptr);
    }

    Practice::Outside& Outside() { return outside.value(); }

    Practice::Server& Server() {
        if (!host) throw JourneyFailure("the settings name a real server");
        return host->server;
    }

private:
    bool NamesServer() const {
        struct {
            std::optional<std::string> url;
            FIELDS(url);
        } named;
        if (!options.settings.empty()) Json::DecodeInto(ReadWholeFile(options.settings), named);
        return named.url || !Global::Settings().url.starts_with("ws://127.0.0.1:");
    }

    std::string PracticeFolder() {
        return Time::FollowsDevice() || !options.data.empty() ? DataFolder() + "/practice" : "";
    }

    void StartOutside() {
        outside.emplace(PracticeFolder().empty() ? "" : PracticeFolder() + "/outside");
        if (Time::FollowsDevice()) outside->asks = Practice::Outside::Asks::SCREENS;
        for (const std::string& line : options.outside) Practice::TellOutside(*outside, JourneyLine(line));
    }

    void StartServer() {
        const bool live = Time::FollowsDevice();
        const Practice::Server::Options server{
            .folder = PracticeFolder(),
            .seed = options.seed.value_or(live ? static_cast<uint64_t>(Time::DeviceNow()) : 1),
            .startTime = options.script.empty() || !options.data.empty() ? 0 : DATE_OF_JOURNEYS};
        host.emplace(server, live ? Practice::Host::Way::SOCKETS : Practice::Host::Way::DIRECT);
    }

    std::optional<Practice::Host> host;
    std::optional<Practice::Outside> outside;
};

int PlayJourney(PracticeClient& client, const Options& options) {
    Journey journey(client, options.shots);
    App::UI::TeachPanelLines(journey);
    Practice::TeachServerLines(journey, [&]() -> Practice::Server& { return client.Server(); });
    Practice::TeachOutsideLines(journey, [&]() -> Practice::Outside& { return client.Outside(); });
    TeachGameWords(journey, client);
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
    if (options.listsUnbuilt) {
        const Engine engine;
        App::UI::ListUnbuiltScreens(std::cout);
        return 0;
    }
    PracticeClient client(options);
    if (!options.script.empty()) return PlayJourney(client, options);

    client.Start();
    client.Begin();
    if (client.IsHeadless())
        PlayUnwatched(client, options);
    else
        while (!Loop::IsQuitting()) client.Step();
    client.Close();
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
