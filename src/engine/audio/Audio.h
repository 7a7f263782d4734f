#pragma once

#include <deque>
#include <memory>
#include <string>
#include <string_view>

#include "engine/audio/AudioClip.h"
#include "engine/audio/Speaker.h"

// All that the game lets hear. Until it is given a speaker it is silent and only keeps the record.
// Sounds that loop or must be stopped, such as music, are played by a Sound component.
namespace Audio {

// By resource path ("Sound/coin"); none when missing.
Ref<AudioClip> Clip(std::string_view path);

// Sounds overlap, but one clip starts once a frame. A missing clip plays nothing.
void PlayOnce(const Ref<AudioClip>& clip, float volume = 1, float pitch = 1);
void PlayOnce(std::string_view path, float volume = 1, float pitch = 1);

// The window passes OpenDeviceSpeaker() before anything plays.
void Use(std::unique_ptr<Speaker> speaker);

// While nobody can see the game.
void Pause(bool on);

struct Played {
    std::string clip;
    float volume;
    bool loop;
};

// The latest sounds that were started, oldest first.
const std::deque<Played>& Record();

// For sources: a voice is a playing sound, by a number that is never 0.
int StartVoice(const AudioClip& clip, float volume, float pitch, bool loop);
void SetVoiceVolume(int voice, const AudioClip& clip, float volume);
void StopVoice(int voice);
void Rewind(const AudioClip& clip);

}  // namespace Audio
