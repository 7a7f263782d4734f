/*
 * Plays voices through a Mixer on the default OpenAL device and survives the loss of that device.
 * The game's calls and the keeper thread both use the mixer, so each takes the mutex first. The
 * thread wakes at intervals, either to supply the mixer or, with no working device, to detach it
 * and look for another. The define has to stand before the includes, because alext.h declares its
 * functions only when it is set.
 */
#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <condition_variable>
#include <cstring>
#include <mutex>
#include <thread>

#include "engine/audio/Mixer.h"
#include "engine/audio/Speaker.h"
#include "engine/base/Log.h"

namespace {

using namespace std::chrono_literals;

constexpr auto SUPPLY = 50ms, SEARCH = 5'000ms;

std::string DeviceNames() {
    std::string names;
    // The list is a row of zero-terminated names that ends with an empty one.
    for (const char* name = alcGetString(nullptr, ALC_ALL_DEVICES_SPECIFIER); name && *name; name += strlen(name) + 1)
        names += name + std::string("\n");
    return names;
}

// A thread keeps the long sounds supplied, and looks for another device when this one is gone.
class DeviceSpeaker : public Speaker {
public:
    DeviceSpeaker() {
        if (ALCdevice* device = Find())
            mixer.Attach(device);
        else
            Log::Warning("Playing without sound until there is a device");
        // The thread starts last, so the lines above can use the mixer without a lock.
        keeper = std::jthread([this](std::stop_token stop) { Keep(stop); });
    }
    ~DeviceSpeaker() override {
        // The request also ends the thread's wait at once. Joining here makes sure that it no
        // longer uses the mixer when the members are destroyed.
        keeper.request_stop();
        keeper.join();
    }

    void Play(int voice, const AudioClip& clip, float volume, float pitch, bool loop) override {
        const std::lock_guard lock(mutex);
        mixer.Play(voice, clip, volume, pitch, loop);
    }
    void SetVolume(int voice, float volume) override {
        const std::lock_guard lock(mutex);
        mixer.SetVolume(voice, volume);
    }
    void Stop(int voice) override {
        const std::lock_guard lock(mutex);
        mixer.Stop(voice);
    }
    void Rewind(const AudioClip& clip) override {
        const std::lock_guard lock(mutex);
        mixer.Rewind(clip);
    }
    void Pause(bool on) override {
        const std::lock_guard lock(mutex);
        if (ALCdevice* device = mixer.Device()) (on ? alcDevicePauseSOFT : alcDeviceResumeSOFT)(device);
    }

private:
    void Keep(std::stop_token stop) {
        std::unique_lock lock(mutex);
        // The condition is never true, so the wait ends only by time or by a stop request. It
        // releases the mutex meanwhile, which lets the game's calls in.
        for (auto pause = SUPPLY; !stop.stop_requested(); wake.wait_for(lock, stop, pause, [] { return false; })) {
            if (mixer.Device() && IsConnected()) {
                mixer.Supply(std::chrono::duration<float>(SUPPLY).count());
                pause = SUPPLY;
                continue;
            }
            // The device was lost just now, so one try is due even if the list of names is the
            // same as at the last failure.
            if (mixer.Device()) inVain.reset();
            mixer.Detach();
            // Opening a device must not hold up the game's calls, so the mutex is free meanwhile.
            // The mixer has no device during that time.
            lock.unlock();
            ALCdevice* found = Find();  // may take a while
            lock.lock();
            if (found) mixer.Attach(found);
            pause = found ? SUPPLY : SEARCH;
        }
    }

    // Each try in vain fills the terminal with complaints, so there is none until the devices are others.
    ALCdevice* Find() {
        // Needs no lock: the constructor calls this before the thread exists, and after that only
        // the thread does.
        const std::string names = DeviceNames();
        if (names == inVain) return nullptr;
        ALCdevice* found = alcOpenDevice(nullptr);
        // A success clears the list, a failure keeps it, and the same list then returns early
        // without trying to open anything.
        inVain = found ? std::nullopt : std::optional(names);
        return found;
    }

    bool IsConnected() const {
        // Starts as connected, so a query that writes nothing does not count as a loss.
        ALCint connected = ALC_TRUE;
        alcGetIntegerv(mixer.Device(), ALC_CONNECTED, 1, &connected);
        return connected;
    }

    std::mutex mutex;
    std::condition_variable_any wake;
    Mixer mixer;
    std::optional<std::string> inVain;  // the devices that there were at the last try
    std::jthread keeper;
};

}  // namespace

std::unique_ptr<Speaker> OpenDeviceSpeaker() {
    return std::make_unique<DeviceSpeaker>();
}
