#include "core/settings/GameOption.h"

#include "core/links/Panels.h"
#include "core/links/Player.h"
#include "engine/audio/Audio.h"
#include "engine/system/Device.h"

namespace GameOption {
namespace {
struct ChosenCulture {
    const Core::Culture& culture = Core::Culture::OfLanguage(Device::Inst().facts.systemLanguage);
};
}  // namespace

bool Bgm() {
    return !Core::Panels::Inst().IsActivePowerSavingMode() && Core::Player::Inst().BackMusic();
}

bool EffectSound() {
    const Core::Player& player = Core::Player::Inst();
    return !Core::Panels::Inst().IsActivePowerSavingMode() && player.EffectMusic() && !player.IsAds();
}

void PlayEffect(const Ref<AudioClip>& clip, float volume, float pitch) {
    if (EffectSound()) Audio::PlayOnce(clip, volume, pitch);
}

const Core::Culture& CurrentCultureInfo() {
    return Service<ChosenCulture>().culture;
}

}  // namespace GameOption
