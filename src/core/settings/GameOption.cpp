/*
 * Decides whether music and effects may sound, and remembers the choices for the next start. The
 * player's own switches count once it is loaded; until then the values that Remember stored in the
 * preferences must agree too. Power saving silences both.
 */
#include "core/settings/GameOption.h"

#include "core/links/Panels.h"
#include "core/links/Player.h"
#include "engine/audio/Audio.h"
#include "engine/system/Device.h"
#include "engine/system/Prefs.h"

namespace GameOption {
namespace {
struct ChosenCulture {
    // Looked up once, when the service is first asked for, and kept from then on.
    const Core::Culture& culture = Core::Culture::OfLanguage(Device::Inst().facts.systemLanguage);
};

constexpr const char* MUSIC = "Music";
constexpr const char* EFFECTS = "Effects";
constexpr const char* LANGUAGE = "Language";

// True for a loaded player, which leaves the decision to its own switch. Before that the stored
// value must be 1, and one never stored counts as on.
bool WasOn(const char* which) {
    return Core::Player::Inst().IsLoaded() || Prefs::GetInt(which, 1) == 1;
}
}  // namespace

bool Bgm() {
    return !Core::Panels::Inst().IsActivePowerSavingMode() && Core::Player::Inst().BackMusic() && WasOn(MUSIC);
}

bool EffectSound() {
    const Core::Player& player = Core::Player::Inst();
    // Unlike music, effects are also silent while IsAds holds.
    return !Core::Panels::Inst().IsActivePowerSavingMode() && player.EffectMusic() && WasOn(EFFECTS) && !player.IsAds();
}

void Remember(const std::string& language) {
    const Core::Player& player = Core::Player::Inst();
    Prefs::SetInt(MUSIC, player.BackMusic());
    Prefs::SetInt(EFFECTS, player.EffectMusic());
    Prefs::SetString(LANGUAGE, language);
}

std::string Language() {
    return Prefs::GetString(LANGUAGE);
}

void PlayEffect(const Ref<AudioClip>& clip, float volume, float pitch) {
    if (EffectSound()) Audio::PlayOnce(clip, volume, pitch);
}

const Core::Culture& CurrentCultureInfo() {
    return Service<ChosenCulture>().culture;
}

}  // namespace GameOption
