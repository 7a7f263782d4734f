#pragma once
#include "core/time/Culture.h"
#include "engine/audio/AudioClip.h"

// Whether music and effect sounds may play now, and how dates are written.
namespace GameOption {

bool Bgm();
bool EffectSound();

// What the account has chosen holds on this device also before it is loaded again.
void Remember(const std::string& language);
std::string Language();  // empty for the device's

// Plays it once, unless effect sounds are off.
void PlayEffect(const Ref<AudioClip>& clip, float volume = 1, float pitch = 1);

const Core::Culture& CurrentCultureInfo();  // chosen once, from the device's language

}  // namespace GameOption
