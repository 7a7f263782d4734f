#include <SDL.h>
#include <SDL_mixer.h>

#include "engine/audio/AudioClip.h"
#include "engine/audio/Speaker.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/content/Resources.h"

namespace {

constexpr int RATE = 44100, BUFFER_FRAMES = 1024, CHANNELS = 32;
constexpr int FADE_IN_MS = 300;
constexpr float LONG_SOUND = 10;  // seconds; to decode such a one whole would hold up many frames

struct Frame {
    int16_t left, right;
};

int MixerVolume(float volume) {
    return int(std::lround(volume * MIX_MAX_VOLUME));
}

// Long sounds, decoded while they play. The mixer has one stream: the loudest, of equals the newest, is heard, and the
// others go on in silence.
class Music {
public:
    void Play(int voice, const AudioClip& clip, float volume, bool loop) {
        pieces.push_back({voice, clip.file.file, clip.length, volume, loop, Time::Machine()});
        Choose();
    }

    void SetVolume(int voice, float volume) {
        if (auto piece = std::ranges::find(pieces, voice, &Piece::voice); piece != pieces.end()) piece->volume = volume;
        Choose();
    }

    void Stop(int voice) {
        std::erase_if(pieces, [&](const Piece& piece) { return piece.voice == voice; });
        Choose();
    }

private:
    struct Piece {
        int voice;
        std::string file;
        float length, volume;
        bool loop;
        double startedAt;
    };

    void Choose() {
        const double now = Time::Machine();
        std::erase_if(pieces, [&](const Piece& piece) { return !piece.loop && now > piece.startedAt + piece.length; });
        const auto softer = [](const Piece& a, const Piece& b) { return a.volume < b.volume; };
        const auto piece = std::max_element(pieces.rbegin(), pieces.rend(), softer);
        if (piece == pieces.rend() || piece->volume == 0) {
            heard = 0;
            return stream.reset();
        }

        const bool changes = std::exchange(heard, piece->voice) != piece->voice;
        if (changes) stream.reset(Mix_LoadMUS(piece->file.c_str()));
        Mix_VolumeMusic(MixerVolume(piece->volume));
        if (!changes) return;
        const double place = std::fmod(now - piece->startedAt, piece->length);
        if (!stream || Mix_FadeInMusicPos(stream.get(), piece->loop ? -1 : 1, FADE_IN_MS, place) != 0)
            Log::Warning(piece->file + ": " + Mix_GetError());
    }

    std::vector<Piece> pieces;  // oldest first
    int heard = 0;
    std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> stream{nullptr, Mix_FreeMusic};
};

// Plays decoded sounds on the channels of SDL2_mixer, and long ones as its music.
class DeviceSpeaker : public Speaker {
public:
    DeviceSpeaker() { Mix_AllocateChannels(CHANNELS); }

    ~DeviceSpeaker() override {
        music = {};
        channels = {};
        decoded.clear();
        Mix_CloseAudio();
        Mix_Quit();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void Play(int voice, const AudioClip& clip, float volume, float pitch, bool loop) override {
        if (clip.length >= LONG_SOUND && pitch == 1) return music.Play(voice, clip, volume, loop);
        Chunk chunk = Decoded(clip);
        if (chunk && pitch != 1) chunk = Pitched(*chunk, pitch);
        int channel = FreeChannel();
        if (!chunk || channel < 0) return;
        Mix_HaltChannel(channel);
        channels[channel] = {voice, loop, chunk};
        SetVolume(voice, volume);
        Mix_PlayChannel(channel, chunk.get(), loop ? -1 : 0);
    }

    void SetVolume(int voice, float volume) override {
        if (int channel = ChannelOf(voice); channel >= 0) Mix_Volume(channel, MixerVolume(volume));
        music.SetVolume(voice, volume);
    }

    void Stop(int voice) override {
        if (int channel = ChannelOf(voice); channel >= 0) {
            Mix_HaltChannel(channel);
            channels[channel] = {};
        }
        music.Stop(voice);
    }

private:
    using Chunk = std::shared_ptr<Mix_Chunk>;

    struct Channel {
        int voice = 0;
        bool loop = false;
        Chunk chunk;
    };

    int ChannelOf(int voice) const {
        auto found = std::ranges::find(channels, voice, &Channel::voice);
        return found == channels.end() ? -1 : int(found - channels.begin());
    }

    // When all are busy, the oldest sound that does not loop gives way.
    int FreeChannel() const {
        int oldest = -1;
        for (int i = 0; i < CHANNELS; i++) {
            if (!Mix_Playing(i)) return i;
            if (!channels[i].loop && (oldest < 0 || channels[i].voice < channels[oldest].voice)) oldest = i;
        }
        return oldest;
    }

    Chunk Decoded(const AudioClip& clip) {
        if (auto known = decoded.find(&clip.file); known != decoded.end()) return known->second;
        Chunk chunk(Mix_LoadWAV_RW(SDL_RWFromFile(clip.file.file.c_str(), "rb"), 1), Mix_FreeChunk);
        if (!chunk) Log::Warning(clip.file.file + ": " + Mix_GetError());
        if (!chunk || clip.length < LONG_SOUND) decoded[&clip.file] = chunk;
        return chunk;
    }

    // The mixer knows no pitch: a higher sound is a shorter copy.
    static Chunk Pitched(const Mix_Chunk& chunk, double pitch) {
        auto* from = reinterpret_cast<const Frame*>(chunk.abuf);
        auto frames = std::make_shared<std::vector<Frame>>();
        for (double place = 0; place + 1 < double(chunk.alen / sizeof(Frame)); place += pitch) {
            const Frame &a = from[size_t(place)], &b = (&a)[1];
            double share = place - std::floor(place);
            frames->push_back({int16_t(std::lerp(a.left, b.left, share)), int16_t(std::lerp(a.right, b.right, share))});
        }
        Mix_Chunk* copy = Mix_QuickLoad_RAW(reinterpret_cast<Uint8*>(frames->data()), frames->size() * sizeof(Frame));
        return Chunk(copy, [frames](Mix_Chunk* gone) { Mix_FreeChunk(gone); });
    }

    Music music;
    std::array<Channel, CHANNELS> channels;
    std::map<const ResourceFile*, Chunk> decoded;
};

}  // namespace

std::unique_ptr<Speaker> OpenDeviceSpeaker() {
    bool started = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (started && Mix_OpenAudioDevice(RATE, AUDIO_S16SYS, 2, BUFFER_FRAMES, nullptr, 0) == 0)
        return std::make_unique<DeviceSpeaker>();
    Log::Warning(std::string("Playing without sound: ") + SDL_GetError());
    if (started) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return nullptr;
}
