#pragma once

#include <memory>
#include <string>

class AudioClip;

// Where sounds come out. Each playing sound is a voice with a number that is never used again.
class Speaker {
public:
    virtual ~Speaker() = default;

    virtual void Play(int voice, const AudioClip& clip, float volume, float pitch, bool loop) = 0;
    // These two pass over a voice that has ended.
    virtual void SetVolume(int voice, float volume) = 0;
    virtual void Stop(int voice) = 0;
    // Music that was stopped goes on there when it plays again; after this, it begins anew.
    virtual void Rewind(const AudioClip& /*clip*/) {}
    virtual void Pause(bool /*on*/) {}
};

// The machine's sound device, also one that comes or changes later.
std::unique_ptr<Speaker> OpenDeviceSpeaker();

// Writes music.wav (what loops) and effects.wav, frame by frame, instead of playing.
std::unique_ptr<Speaker> RecordSound(const std::string& folder);
