#pragma once

#include <AL/alc.h>

#include <map>
#include <memory>
#include <vector>

#include "engine/audio/AudioClip.h"

// Plays sounds at one device: the short ones decoded whole, the long ones while they play.
class Mixer {
public:
    Mixer();
    ~Mixer();

    void Play(int id, const AudioClip& clip, float volume, float pitch, bool loop);
    void SetVolume(int id, float volume);
    void Stop(int id);  // music fades out, and in again when it comes back
    void Rewind(const AudioClip& clip) { left.erase(&clip.file); }

    // Loops go on at the new device; sounds that end by themselves went with the old one.
    void Attach(ALCdevice* device, const ALCint* attributes = nullptr);
    void Detach();
    ALCdevice* Device() const { return device; }

    // Decodes ahead; at least five times a second.
    void Supply(float seconds);

private:
    struct Voice;

    void Begin(Voice& voice);
    void MakeRoom();

    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    std::map<int, std::unique_ptr<Voice>> voices;  // oldest first
    std::vector<std::unique_ptr<Voice>> fading;
    std::map<const void*, unsigned> decoded;  // buffers, by file
    std::map<const void*, int64_t> left;      // where music was stopped; it goes on there
};
