#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <condition_variable>
#include <mutex>
#include <thread>

#include "engine/audio/Mixer.h"
#include "engine/audio/Speaker.h"
#include "engine/base/Log.h"

namespace {

using namespace std::chrono_literals;

// A thread keeps the long sounds supplied, and looks for another device when this one is gone.
class DeviceSpeaker : public Speaker {
public:
    explicit DeviceSpeaker(ALCdevice* device) {
        mixer.Attach(device);
        keeper = std::jthread([this](std::stop_token stop) { Keep(stop); });
    }
    ~DeviceSpeaker() override {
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
    void Pause(bool on) override {
        const std::lock_guard lock(mutex);
        if (ALCdevice* device = mixer.Device()) (on ? alcDevicePauseSOFT : alcDeviceResumeSOFT)(device);
    }

private:
    void Keep(std::stop_token stop) {
        std::unique_lock lock(mutex);
        for (auto pause = 50ms; !stop.stop_requested(); wake.wait_for(lock, stop, pause, [] { return false; })) {
            if (mixer.Device() && IsConnected()) {
                mixer.Supply();
                pause = 50ms;
                continue;
            }
            mixer.Detach();
            lock.unlock();
            ALCdevice* found = alcOpenDevice(nullptr);  // may take a while
            lock.lock();
            if (found) mixer.Attach(found);
            pause = std::min(2 * pause, 60'000ms);
        }
    }

    bool IsConnected() const {
        ALCint connected = ALC_TRUE;
        alcGetIntegerv(mixer.Device(), ALC_CONNECTED, 1, &connected);
        return connected;
    }

    std::mutex mutex;
    std::condition_variable_any wake;
    Mixer mixer;
    std::jthread keeper;
};

}  // namespace

std::unique_ptr<Speaker> OpenDeviceSpeaker() {
    if (ALCdevice* device = alcOpenDevice(nullptr)) return std::make_unique<DeviceSpeaker>(device);
    Log::Warning("Playing without sound: there is no device");
    return nullptr;
}
