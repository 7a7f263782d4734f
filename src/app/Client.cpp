/*
 * Runs the game around the engine, in a window or without one. Start sets up the engine, window,
 * dice, files and settings, Begin loads the first scene, Step plays a frame, and Stop drops the
 * engine so that Start can follow again. The folder lock, the temporary folder and the device's
 * date outlive such a restart. Runs that are headless or follow a script get a fixed seed and a
 * folder of their own, so that they can be repeated.
 */
#include "app/Client.h"

#include <filesystem>
#include <fstream>
#include <iostream>
#include <random>
#include <thread>

#include "app/frame/GameManager.h"
#include "core/links/RunningBattle.h"
#include "core/log/AppLogger.h"
#include "core/settings/CInfo.h"
#include "core/settings/Settings.h"
#include "engine/audio/Audio.h"
#include "engine/base/Dice.h"
#include "engine/base/Time.h"
#include "engine/content/Preview.h"
#include "engine/content/ReadAhead.h"
#include "engine/content/Scenes.h"
#include "engine/content/Template.h"
#include "engine/draw/Display.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Loop.h"
#include "engine/system/DesktopDevice.h"
#include "engine/system/DiskFiles.h"
#include "engine/widgets/WindowEvents.h"
#include "net/connection/ApiTrans.h"
#include "ui/panels/Panel.h"
#include "ui/panels/PanelTable.h"

namespace {
constexpr double LONGEST_FRAME = 1;
constexpr double LONGEST_READ = 0.008;
constexpr double SECONDS_FOR_LAST_REQUESTS = 2;

// Waking this much early leaves the last moment to the monitor, so that no picture of it is missed.
constexpr double MONITOR_LEAD = 0.002;

std::string MakeTemporaryFolder() {
    std::string path = std::filesystem::temp_directory_path() / "lanternfolk-XXXXXX";
    // mkdtemp writes the final name over the X's in place, so the path is the real folder
    // afterwards.
    if (!mkdtemp(path.data())) throw GameError("Cannot make the folder " + path);
    return path;
}
}  // namespace

std::string ReadWholeFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    // Opening a directory as a stream can succeed on some systems, so it is ruled out separately.
    if (!file || std::filesystem::is_directory(path)) throw GameError("Cannot read " + path);
    return {std::istreambuf_iterator<char>(file), {}};
}

Client::~Client() {
    // The engine goes first, as it may still use files in the folder. Errors of the removal are
    // dropped, since a destructor must not throw.
    engine.reset();
    std::error_code ignored;
    if (!temporaryFolder.empty()) std::filesystem::remove_all(temporaryFolder, ignored);
}

void Client::Start() {
    engine.emplace();
    if (options.width) Screen::SetSize(options.width, options.height);
    // Comes before the seed and the data folder, because it may turn headless on and both depend
    // on that.
    if (!headless) OpenWindow();
    if (headless && !options.sound.empty()) Audio::Use(RecordSound(options.sound));
    if (headless && stoppedAt) Time::SetDeviceNow(*stoppedAt);

    const bool repeatable = headless || !options.script.empty();
    Dice::Game().Seed(options.seed.value_or(repeatable ? 1 : std::random_device()()));
    Files::Use<DiskFiles>(DataFolder() + "/files");
    // Stop keeps the lock, so a second Start must not try to take it again.
    if (!lock)
        lock.emplace(DataFolder(),
                     "Lanternfolk is already open: look for its window. (It keeps its files in " + DataFolder() + ")");
    if (!options.settings.empty()) Global::Settings().Override(ReadWholeFile(options.settings));
    // The option can only switch the workshop on; it never switches off what the settings ask for.
    Global::Settings().workshop |= options.workshop;
    AppLogger::Start();
}

void Client::OpenWindow() {
    // Headless stays set after a failure, so a later Start doesn't try for a window again.
    headless = !Display::OpenWindow("Lanternfolk");
    for (const char* display : {"WAYLAND_DISPLAY", "DISPLAY"})
        if (const char* name = std::getenv(display); headless && name && *name)
            throw GameError(std::string("The display ") + name + " can't be opened. Without " + display +
                            " set, the game plays by itself and shows no window.");
    if (headless) {
        std::cout << "There is no display: playing without a window." << std::endl;
        return;
    }
    if (options.script.empty()) {
        Time::FollowDevice();
        Device::Use<DesktopDevice>();
    }
    Device::Inst().facts.graphicsDeviceName = Display::DriverName();
    Audio::Use(OpenDeviceSpeaker());
    lastFrameAt = Time::Machine();
}

// A folder that was named wins, then the user's own for ordinary play in a window. All other runs
// share one temporary folder, made at the first call and kept over restarts.
std::string Client::DataFolder() {
    if (!options.data.empty()) return std::filesystem::absolute(options.data).lexically_normal();
    if (!headless && options.script.empty()) return DiskFiles::UserDataFolder("lanternfolk");
    if (temporaryFolder.empty()) temporaryFolder = MakeTemporaryFolder();
    return temporaryFolder;
}

void Client::Begin() {
    Global::Info().Language = Global::CInfo().Language;  // a journey may have changed the device since Start
    if (!options.templatePath.empty()) return Preview::Show(options.templatePath);
    if (!options.scene.empty()) return Scenes::Load(options.scene);
    Scenes::Load("Logo");
    for (const App::UI::UIPanelData& screen : App::UI::PanelTable::Rows())
        Template::Find(screen.path);  // to read ahead
}

// Sleeps until the next frame is due, and answers how long the last one was. First it reads ahead what there is time
// for.
float Client::AwaitFrame() {
    // At 50 frames a second and with a waiting monitor, the frame is due 20 - 2 = 18 ms after the
    // last one. Reading ahead may then start new pieces during the first 10 ms, until 8 ms are
    // left.
    const double due = lastFrameAt + 1.0 / Loop::FrameRate() - (Display::WaitsForMonitor() ? MONITOR_LEAD : 0);
    while (due - Time::Machine() > LONGEST_READ && ReadAhead()) {
    }
    // When the frame is late already, the duration is negative and this returns at once.
    std::this_thread::sleep_for(std::chrono::duration<double>(due - Time::Machine()));
    const double now = Time::Machine();
    // Takes the old time and stores the new one in a single step. A stall of 3 seconds counts as
    // 1, so the game doesn't leap ahead.
    return static_cast<float>(std::min(now - std::exchange(lastFrameAt, now), LONGEST_FRAME));
}

void Client::Step() {
    if (headless && keepsRealPace) AwaitFrame();
    if (headless) return Loop::Step();
    const float seconds = AwaitFrame();
    PollWindowEvents();
    // A script gets frames of equal length, whatever the machine needed for them.
    Loop::Step(options.script.empty() ? seconds : Loop::FRAME_SECONDS);
}

// Whatever ends the game, what was played is reported first, behind a window that is gone already.
void Client::Close() {
    if (!GameManager::Inst()) return;
    Display::HideWindow();
    Audio::Use(nullptr);
    Loop::SetFocus(false);
    Core::RunningBattle::Inst().Pause(Core::Pauser::GAME);
    Global::UI::Panel().LoadScene("Exit", false);

    ApiTrans& connection = ApiTrans::Inst();
    const double deadline = Time::Real() + SECONDS_FOR_LAST_REQUESTS;
    // At least one step and one flush happen, even if the connection isn't ready. After that it
    // goes on only while requests are open and time is left.
    do {
        Step();
        connection.Flush();
    } while (connection.IsReady() && !connection.IsTerminated() && !connection.IsIdle() && Time::Real() < deadline);
}

void Client::Stop() {
    // Only a running engine sets the date, so a second Stop doesn't overwrite it.
    if (engine) stoppedAt = Time::DeviceNow();
    engine.reset();
}
