#pragma once

#include "engine/audio/AudioClip.h"

namespace Table {

// By the id of a Sound row; none when row or file is missing.
Ref<AudioClip> Clip(int sound);

// Plays it once, unless effect sounds are off.
void PlaySound(int sound, float volume = 1);

}  // namespace Table
