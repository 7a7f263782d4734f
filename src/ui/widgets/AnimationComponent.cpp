/*
 * Gives clip events three actions to call: changing a sprite, hiding the node and playing a sound.
 */
#include "ui/widgets/AnimationComponent.h"

#include "engine/audio/AudioClip.h"
#include "engine/scene/Node.h"
#include "tables/Sounds.h"

DESCRIBE(AnimationComponent) {
    OPTIONAL_FIELD(changeIcon, mdmPanel);
    FIELD(changeIconName);
    METHOD(ChangeIcon, SetActiveFalse, StartSound);
}

void AnimationComponent::ChangeIcon() {
    // Sprite and name must be set before the event comes; without a sprite it passes without
    // effect.
    if (changeIcon) changeIcon->SetSpriteName(changeIconName);
}

void AnimationComponent::SetActiveFalse() {
    OwnNode().SetActive(false);
}

void AnimationComponent::StartSound() {
    constexpr int CAPSULE_OPENS = 10028;
    Table::PlaySound(CAPSULE_OPENS);
}
