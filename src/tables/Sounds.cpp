/*
 * Finds the clip of a Sound row, keeps it for later calls, and hands it to the effect player.
 */
#include "tables/Sounds.h"

#include <unordered_map>

#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/base/Service.h"
#include "tables/Tables.h"
#include "tables/rows/CSound.h"

namespace Table {
namespace {
struct Clips : std::unordered_map<int, Ref<AudioClip>> {};
}  // namespace

Ref<AudioClip> Clip(int sound) {
    Clips& clips = Service<Clips>();
    if (const auto known = clips.find(sound); known != clips.end()) return known->second;
    const auto row = Reader().Sound.Find(sound);
    // A row's clip is kept even when it is none; an id without a row is looked up again each time.
    return row ? clips[sound] = Audio::Clip(row.Resource()) : nullptr;
}

void PlaySound(int sound, float volume) {
    GameOption::PlayEffect(Clip(sound), volume);
}

}  // namespace Table
