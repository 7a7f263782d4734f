/*
 * Plays the countdown through a Sound kept on the camera's node. GetOrAdd reuses that source on a
 * later start, while EndCountdown only looks for it, so ending what never began adds nothing.
 */
#include "modes/common/Countdown.h"

#include "core/settings/GameOption.h"
#include "engine/audio/Sound.h"
#include "engine/scene/Node.h"
#include "tables/Sounds.h"

namespace App::Game {

void PlayCountdown(const Ref<Camera>& camera) {
    constexpr int COUNTDOWN_SOUND = 10027;
    if (!camera || !GameOption::EffectSound()) return;
    const Ref<Sound> source = camera->GetNode()->GetOrAdd<Sound>();
    source->SetClip(Table::Clip(COUNTDOWN_SOUND));
    source->Play();
}

void EndCountdown(const Ref<Camera>& camera) {
    const Ref<Sound> source = camera ? camera->GetNode()->Get<Sound>() : nullptr;
    if (source) source->Stop();
}

}  // namespace App::Game
