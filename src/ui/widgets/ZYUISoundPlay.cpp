#include "ui/widgets/ZYUISoundPlay.h"

#include "core/settings/GameOption.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Routine.h"
#include "ui/widgets/EffectSound.h"

DESCRIBE(ZYUISoundPlay) {
    FIELD(apply, cancle, volume, pitch, atShowing);
}

namespace {

Routine CallAfter(float seconds, Action action) {
    co_await Wait::Seconds(seconds);
    action();
}

}  // namespace

void ZYUISoundPlay::OnApply() {
    if (!apply.empty()) EffectSound::Inst()->PlayOneShot(apply);
}

void ZYUISoundPlay::OnApply(Action endEvt) {
    if (const Ref<AudioClip> clip = Audio::Clip(apply)) Start(CallAfter(clip->length, std::move(endEvt)));
}

void ZYUISoundPlay::OnCancle() {
    if (!apply.empty() && GameOption::EffectSound()) Audio::PlayOnce(cancle.empty() ? apply : cancle, volume, pitch);
}

// The sound comes a frame later, since a screen hides at once what it shows only in its turn.
void ZYUISoundPlay::OnEnable() {
    isDue = atShowing;
}

void ZYUISoundPlay::OnFrame() {
    if (std::exchange(isDue, false)) GameOption::PlayEffect(Audio::Clip(apply), volume, pitch);
}
