/*
 * Records the game's sound into two WAV files instead of playing it. Each Tape owns a Mixer on an
 * OpenAL loopback device, which renders only when asked, so the sound follows the game's frames
 * and not the clock. At the end of a frame Turn refills the mixer, renders that frame's samples
 * and appends them. The macro has to stand before the includes, or alext.h would not declare the
 * loopback functions.
 */
#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <fstream>

#include "engine/audio/AudioClip.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/Speaker.h"
#include "engine/base/Error.h"
#include "engine/scene/Loop.h"

namespace {

constexpr int RATE = 48000, BYTES_PER_FRAME = 4;

// A WAV file that a mixer plays into, in the game's time.
class Tape {
public:
    explicit Tape(const std::string& path) : file(path, std::ios::binary) {
        if (!file) throw GameError("Cannot write " + path);
        WriteHeader();
        const ALCint format[] = {
            ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FREQUENCY, RATE, 0};
        mixer.Attach(alcLoopbackOpenDeviceSOFT(nullptr), format);
    }
    ~Tape() {
        // Only now is the length known; the header is as long as the first one, so it replaces
        // just that.
        file.seekp(0);
        WriteHeader();
    }

    void Turn(int frames) {
        // Supply comes first, so that the rendering finds its pieces queued. For 800 frames it is
        // told 1/60 s, and 800 * 4 = 3200 bytes are written.
        mixer.Supply(static_cast<float>(frames) / RATE);
        std::vector<char> sound(frames * BYTES_PER_FRAME);
        alcRenderSamplesSOFT(mixer.Device(), sound.data(), frames);
        file.write(sound.data(), static_cast<std::streamsize>(sound.size()));
        bytes += sound.size();
    }

    Mixer mixer;

private:
    void WriteHeader() {
        struct {
            char riff[4] = {'R', 'I', 'F', 'F'};
            uint32_t size;
            char wave[8] = {'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
            uint32_t formatSize = 16;
            uint16_t format = 1, channels = 2;
            uint32_t rate = RATE, bytesPerSecond = RATE * BYTES_PER_FRAME;
            uint16_t bytesPerFrame = BYTES_PER_FRAME, bitsPerSample = 16;
            char data[4] = {'d', 'a', 't', 'a'};
            uint32_t dataSize;
        } header{.size = bytes + 36, .dataSize = bytes};
        file.write(reinterpret_cast<const char*>(&header), sizeof header);
    }

    std::ofstream file;
    uint32_t bytes = 0;
};

class RecordingSpeaker : public Speaker {
public:
    explicit RecordingSpeaker(const std::string& folder)
        : music(std::make_shared<Tape>(folder + "/music.wav")),
          effects(std::make_shared<Tape>(folder + "/effects.wav")) {
        // The handlers stay with the loop, so they hold the tapes weakly; a shared pointer would
        // keep a tape from ever being destroyed and its header from being completed.
        const std::weak_ptr<Tape> tapes[] = {music, effects};
        for (const auto& tape : tapes)
            Loop::At(Loop::Phase::FRAME_END).Add([tape] {
                if (const auto running = tape.lock()) running->Turn(static_cast<int>(RATE * Loop::FRAME_SECONDS));
            });
    }

    void Play(int voice, const AudioClip& clip, float volume, float pitch, bool loop) override {
        (loop ? music : effects)->mixer.Play(voice, clip, volume, pitch, loop);
    }
    void SetVolume(int voice, float volume) override {
        // The number does not tell which tape has the voice; the other mixer finds nothing and
        // does nothing.
        for (const auto& tape : {music, effects}) tape->mixer.SetVolume(voice, volume);
    }
    void Stop(int voice) override {
        for (const auto& tape : {music, effects}) tape->mixer.Stop(voice);
    }
    void Rewind(const AudioClip& clip) override { music->mixer.Rewind(clip); }

private:
    std::shared_ptr<Tape> music, effects;
};

}  // namespace

std::unique_ptr<Speaker> RecordSound(const std::string& folder) {
    return std::make_unique<RecordingSpeaker>(folder);
}
