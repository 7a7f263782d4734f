/*
 * Plays sounds through OpenAL, each as a voice under its number. Begin gives a voice a source and
 * either the shared buffer of a file decoded once, or a queue of small buffers that Supply refills
 * from the voice's own Decoder. Stop moves a streamed voice that was heard to a second list, where
 * Supply fades it out. Sources belong to one context, and several mixers may exist, so a mixer
 * makes its own context current before it touches OpenAL.
 */
#include "engine/audio/Mixer.h"

#include <AL/al.h>
#include <vorbis/vorbisfile.h>

#include "engine/audio/AudioClip.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"

namespace {

constexpr size_t VOICES = 32;
constexpr float LONG_SOUND = 3;        // seconds; to decode such a one whole would hold up a frame
constexpr float LOUDEST = 4;           // of quiet samples; the mixer lets nothing clip
constexpr float FADE_SECONDS = 0.8f;   // of music that is stopped
constexpr int PIECES = 4;              // decoded ahead
// As 16-bit stereo at 44100 Hz this is 44100 / 4 = 11025 frames, so four pieces hold a second.
constexpr size_t PIECE_BYTES = 44100;  // a quarter of a second

// An Ogg Vorbis file, read from the front.
class Decoder {
public:
    explicit Decoder(const std::string& path) : isOpen(ov_fopen(path.c_str(), &file) == 0) {}
    Decoder(const Decoder&) = delete;
    ~Decoder() {
        if (isOpen) ov_clear(&file);
    }

    // Fills a buffer with at most so many bytes, from the start again where a loop ends. False: there is no more.
    bool Fill(ALuint buffer, size_t most, bool loop) {
        std::vector<char> sound;
        char block[4096];
        while (isOpen && sound.size() < most) {
            // Asks for little-endian signed 16-bit samples. OV_HOLE marks a gap in the data and is
            // read past; at the end a loop seeks to the front and goes on filling the same piece.
            const long count = ov_read(&file, block, sizeof block, 0, 2, 1, nullptr);
            if (count > 0)
                sound.insert(sound.end(), block, block + count);
            else if (count != OV_HOLE && (!loop || ov_pcm_seek(&file, 0) != 0))
                break;
        }
        if (sound.empty()) return false;
        const vorbis_info* info = ov_info(&file, -1);
        alBufferData(buffer, info->channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, sound.data(),
                     static_cast<ALsizei>(sound.size()), static_cast<ALsizei>(info->rate));
        return true;
    }

    int64_t Place() { return isOpen ? ov_pcm_tell(&file) : 0; }
    void GoTo(int64_t place) {
        if (isOpen) ov_pcm_seek(&file, place);
    }

private:
    // Declared before isOpen, because members are initialised in this order: the other way round,
    // file{} would wipe what ov_fopen had set up.
    OggVorbis_File file{};
    const bool isOpen;
};

}  // namespace

struct Mixer::Voice {
    Voice(const AudioClip& clip, float volume, float pitch, bool loop)
        : file(clip.file), isLong(clip.length >= LONG_SOUND), loop(loop), volume(volume), pitch(pitch) {}
    Voice(const Voice&) = delete;
    ~Voice() { End(); }

    // The source goes first, since OpenAL refuses to delete a buffer that a source still uses. The
    // resets let End run twice, from Detach and then from the destructor.
    void End() {
        if (source) alDeleteSources(1, &source);
        if (stream) alDeleteBuffers(PIECES, pieces.data());
        source = 0;
        stream.reset();
    }

    bool HasEnded() const {
        ALint state = AL_STOPPED;
        if (source) alGetSourcei(source, AL_SOURCE_STATE, &state);
        return state == AL_STOPPED && !loop;
    }

    void Stream(int64_t place) {
        stream = std::make_unique<Decoder>(file.file);
        if (place > 0) stream->GoTo(place);
        rise = place > 0 ? 0.f : 1.f;
        alGenBuffers(PIECES, pieces.data());
        for (const ALuint piece : pieces) Queue(piece);
    }

    void Queue(ALuint piece) {
        if (stream->Fill(piece, PIECE_BYTES, loop)) alSourceQueueBuffers(source, 1, &piece);
    }

    void Supply() {
        if (!stream) return;
        wasHeard = true;
        ALint played = 0, state = AL_PLAYING;
        alGetSourcei(source, AL_BUFFERS_PROCESSED, &played);
        for (ALuint piece; played > 0; --played) {
            alSourceUnqueueBuffers(source, 1, &piece);
            Queue(piece);
        }
        alGetSourcei(source, AL_SOURCE_STATE, &state);
        // A source whose queue ran dry stops, and new pieces alone do not start it again. Without
        // a loop, this counts as the end of the sound.
        if (loop && state == AL_STOPPED) alSourcePlay(source);  // the machine was held up
    }

    // Its address is the key in decoded and left, so the file has to outlive the voice.
    const ResourceFile& file;
    const bool isLong, loop;
    float volume;
    const float pitch;
    float fade = 1, rise = 1;
    bool wasHeard = false;
    ALuint source = 0;
    std::unique_ptr<Decoder> stream;
    std::array<ALuint, PIECES> pieces{};
};

Mixer::Mixer() = default;

Mixer::~Mixer() {
    Detach();
}

// Overwrites device and context, so an earlier device must be detached first.
void Mixer::Attach(ALCdevice* found, const ALCint* attributes) {
    device = found;
    context = alcCreateContext(device, attributes);
    alcMakeContextCurrent(context);
    for (const auto& [id, voice] : voices) Begin(*voice);
}

void Mixer::Detach() {
    if (!device) return;
    alcMakeContextCurrent(context);
    std::erase_if(voices, [](const auto& each) { return !each.second->loop; });
    // Loops stay in the map without a source, for the next Attach to begin again. The voices let
    // go of their buffers before these are deleted, and the context goes before its device.
    for (const auto& [id, voice] : voices) voice->End();
    fading.clear();
    for (const auto& [file, buffer] : decoded) alDeleteBuffers(1, &buffer);
    decoded.clear();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(std::exchange(context, nullptr));
    alcCloseDevice(std::exchange(device, nullptr));
}

void Mixer::Play(int id, const AudioClip& clip, float volume, float pitch, bool loop) {
    if (!device && !loop) return;
    alcMakeContextCurrent(context);
    MakeRoom();
    const auto& voice = voices[id] = std::make_unique<Voice>(clip, volume, pitch, loop);
    if (device) Begin(*voice);
}

// When all are busy, the oldest sound that does not loop gives way.
void Mixer::MakeRoom() {
    std::erase_if(voices, [](const auto& each) { return each.second->HasEnded(); });
    // The map is sorted by id, so the first match is the oldest as long as ids grow. With ids 5 to
    // 36, where 5 loops, 6 gives way; if all 32 loop, none does.
    const auto oldest = std::ranges::find_if(voices, [](const auto& each) { return !each.second->loop; });
    if (voices.size() >= VOICES && oldest != voices.end()) voices.erase(oldest);
}

void Mixer::Begin(Voice& voice) {
    alGenSources(1, &voice.source);
    if (voice.isLong) {
        voice.Stream(voice.loop ? left[&voice.file] : 0);
    } else {
        // Only the first voice of a file decodes it. A file that fails keeps its entry too, so it
        // is not tried again until Detach empties the map.
        const auto [buffer, isNew] = decoded.try_emplace(&voice.file);
        if (isNew) {
            alGenBuffers(1, &buffer->second);
            if (!Decoder(voice.file.file).Fill(buffer->second, SIZE_MAX, false))
                Log::Warning(voice.file.file + " can't be played");
        }
        alSourcei(voice.source, AL_BUFFER, static_cast<ALint>(buffer->second));
        alSourcei(voice.source, AL_LOOPING, voice.loop);
    }
    alSourcef(voice.source, AL_MAX_GAIN, LOUDEST);
    alSourcef(voice.source, AL_GAIN, voice.volume * voice.rise);
    alSourcef(voice.source, AL_PITCH, voice.pitch);
    alSourcePlay(voice.source);
}

void Mixer::SetVolume(int id, float volume) {
    const auto voice = voices.find(id);
    if (voice == voices.end()) return;
    voice->second->volume = volume;
    alcMakeContextCurrent(context);
    if (device) alSourcef(voice->second->source, AL_GAIN, volume * voice->second->rise);
}

void Mixer::Stop(int id) {
    alcMakeContextCurrent(context);
    const auto stopped = voices.extract(id);
    // The decoder is ahead of the ear by the queued pieces, which the fade still plays, so music
    // comes back roughly where it faded.
    if (stopped && stopped.mapped()->stream && stopped.mapped()->loop)
        left[&stopped.mapped()->file] = stopped.mapped()->stream->Place();
    if (stopped && stopped.mapped()->stream && stopped.mapped()->wasHeard)
        fading.push_back(std::move(stopped.mapped()));
}

void Mixer::Supply(float seconds) {
    alcMakeContextCurrent(context);
    for (const auto& [id, voice] : voices) {
        voice->Supply();
        if (voice->rise >= 1) continue;
        voice->rise = std::min(voice->rise + seconds / FADE_SECONDS, 1.f);
        alSourcef(voice->source, AL_GAIN, voice->volume * voice->rise);
    }
    std::erase_if(fading, [seconds](const auto& voice) {
        voice->Supply();
        // A call with 0.2 s takes off 0.2 / 0.8 = a quarter, so the fourth one removes the voice.
        // The gain is held at 0 because OpenAL rejects a negative one.
        voice->fade -= seconds / FADE_SECONDS;
        alSourcef(voice->source, AL_GAIN, voice->volume * std::max(voice->fade, 0.f));
        return voice->fade <= 0;
    });
}
