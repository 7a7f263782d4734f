#include "ui/widgets/AnimationComponent.h"

#include "battle/managers/Resource.h"
#include "core/settings/GameOption.h"
#include "engine/audio/AudioClip.h"

DESCRIBE(AnimationComponent) {
    OPTIONAL_FIELD(changeIcon, mdmPanel);
    FIELD(changeIconName);
    METHOD(ChangeIcon, SetActiveFalse, StartSound);
}

void AnimationComponent::ChangeIcon() {
    if (changeIcon) changeIcon->SetSpriteName(changeIconName);
}

void AnimationComponent::SetActiveFalse() {
    OwnNode().SetActive(false);
}

void AnimationComponent::StartSound() {
    constexpr int CAPSULE_OPENS = 10028;
    GameOption::PlayEffect(Global::Manager::Resource().LoadAudioClip(CAPSULE_OPENS));
}
