#pragma once

#include "app/Options.h"
#include "engine/journey/Journey.h"
#include "engine/scene/Engine.h"
#include "engine/system/FolderLock.h"

// The running program: the engine with this machine's files, and in a window with its display, speaker and clock.
class Client : public JourneyClient {
public:
    explicit Client(const Options& options) : options(options), headless(options.headless) {}
    ~Client() override;

    // Where a window was asked for and there is no display, it says so and goes on headless.
    void Start() override;
    void Begin() override;
    void Step() override;
    void Stop() override;

    // The player leaves: the window goes, it counts as focus lost, the scene ends, and the last report gets its turn
    // and two seconds to be answered.
    void Close();

    bool IsHeadless() const { return headless; }

protected:
    std::string DataFolder();

    Options options;
    bool keepsRealPace = false;  // also without a window, as a real server needs it

private:
    void OpenWindow();
    float AwaitFrame();

    bool headless;
    std::optional<Engine> engine;
    std::string temporaryFolder;
    std::optional<FolderLock> lock;
    double lastFrameAt = 0;
    std::optional<double> stoppedAt;  // the device's date goes on over a restart
};

// A file that the command line names. Throws when it cannot be read.
std::string ReadWholeFile(const std::string& path);
