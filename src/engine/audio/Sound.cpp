/*
 * Turns a component's settings into a voice of Audio, where voice 0 means none. Whether it still
 * plays is worked out from the clock, not asked of the device.
 */
#include "engine/audio/Sound.h"

#include "engine/audio/Audio.h"
#include "engine/base/Time.h"

DESCRIBE(Sound) {
    FIELD(clip, loop, volume, pitch);
}

Ref<AudioClip> Sound::Clip() const {
    return Audio::Clip(clip);
}

void Sound::SetClip(const Ref<AudioClip>& value) {
    if (value != Clip()) {
        Stop();
        isOtherClip = true;
    }
    clip = value ? value->name : "";
}

void Sound::SetVolume(float value) {
    volume = std::clamp(value, 0.f, 1.f);
    if (voice) Audio::SetVoiceVolume(voice, *Clip(), volume);
}

void Sound::Play() {
    Stop();
    Ref<AudioClip> playing = Clip();
    if (!playing || !IsLive()) return;
    // Only a clip set since the last Play keeps its stored place; the same clip again starts anew.
    if (!std::exchange(isOtherClip, false)) Audio::Rewind(*playing);
    voice = Audio::StartVoice(*playing, volume, pitch, loop);
    // Pitch shortens the sound: 3 s at pitch 1.5 end after 2 s.
    endsAt = loop ? std::numeric_limits<double>::infinity() : Time::Real() + playing->length / pitch;
}

void Sound::Stop() {
    if (voice) Audio::StopVoice(std::exchange(voice, 0));
}

bool Sound::IsPlaying() const {
    return voice && Time::Real() < endsAt;
}

void Sound::OnDisable() {
    Stop();
}
