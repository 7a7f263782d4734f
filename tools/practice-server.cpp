// The practice server as a program of its own (docs/practice.md).
#include <csignal>
#include <iostream>

#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/scene/Engine.h"
#include "engine/system/DiskFiles.h"
#include "practice/lines/Loopback.h"
#include "practice/server/Handlers.h"

namespace {

// Runs the practice server behind a local port until a signal comes. main reads the options and
// passes port and folder to Serve, which takes turns between delivering requests and moving the
// server on by the time that has passed. With --unhandled it prints its list and ends before a
// server is made.
constexpr char USAGE[] =
    "practice-server [--port NUMBER] [--data FOLDER]   serves on 127.0.0.1 until it is interrupted; port 0 is any\n"
    "practice-server --unhandled                       lists the operations that it answers with __not_supported\n";
constexpr int USUAL_PORT = 7350;  // the one in content/settings.json

// The signal handler does no more than set this; the loop in Serve then ends by itself and the
// destructors run.
volatile std::sig_atomic_t interrupted = 0;

void Serve(int port, const std::string& folder) {
    const Engine engine;
    Time::FollowDevice();
    Practice::Server server({.folder = folder, .seed = static_cast<uint64_t>(Time::DeviceNow()), .hasSeasons = true});
    Practice::Loopback loopback(server, port);
    // Asks the loopback for its port, since a given 0 isn't the one it ends up with.
    server.address = Text::Format("http://127.0.0.1:{0}", loopback.Port());
    std::cout << "Serving " << server.address << " with the accounts in " << folder << std::endl;

    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { interrupted = 1; });
    for (double last = Time::Real(); !interrupted;) {
        // Waits less during a save, so that Advance gets its turn sooner.
        loopback.Deliver(server.IsSaving() ? 0.001 : 0.05);
        const double now = Time::Real();
        // With last at 10.00 and now at 10.05 it advances by 0.05 and keeps 10.05, so no time is
        // lost between rounds.
        server.Advance(now - std::exchange(last, now));
    }
}

}  // namespace

int main(int argc, char** argv) try {
    int port = USUAL_PORT;
    std::string folder = DiskFiles::UserDataFolder("lanternfolk") + "/practice";
    for (int i = 1; i < argc; ++i) {
        const std::string option = argv[i];
        if (option == "--unhandled") {
            for (const std::string& api : Practice::Handlers::Missing()) std::cout << api << '\n';
            return 0;
        } else if (option == "--port" && i + 1 < argc) {
            port = ParseInt(argv[++i]);
        } else if (option == "--data" && i + 1 < argc) {
            folder = argv[++i];
        } else {
            std::cerr << USAGE;
            return 2;
        }
    }
    Serve(port, folder);
    return 0;
} catch (const std::exception& error) {
    std::cerr << "practice-server: " << error.what() << '\n';
    return 1;
}
