#pragma once

#include <string>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Component.h"

// A source of sound that can loop, be turned up and down, and be stopped; music is one on a persistent node.
// It plays only when asked to, and falls silent when its node is hidden.
class Sound : public Component {
    COMPONENT(Sound, Component)

    // None when the path leads to no sound.
    Ref<AudioClip> Clip() const;
    // Another clip stops what plays.
    void SetClip(const Ref<AudioClip>& value);

    float Volume() const { return volume; }
    void SetVolume(float value);

    // From the start; a loop whose turn it is after another clip goes on where it was. Without a clip, or while hidden,
    // nothing plays.
    void Play();
    void Stop();
    bool IsPlaying() const;

    void OnDisable() override;

    bool loop = false;  // these two count from the next Play on
    float pitch = 1;

private:
    std::string clip;
    float volume = 1;
    bool isOtherClip = false;  // than played last
    int voice = 0;
    double endsAt = 0;  // in real time
};
