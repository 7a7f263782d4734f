/*
 * Remembers the state asked for and plays the matching clip on an animator that it looks up once
 * and keeps.
 */
#include "ui/widgets/ButtonAnimationControl.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Node.h"

DESCRIBE(ButtonAnimationControl) {}

void ButtonAnimationControl::FindAnimator() {
    // The first animator named "button" wins; later ones of that name are passed over.
    for (const Ref<Animator>& candidate : OwnNode().GetAllBelow<Animator>())
        if (!animator && candidate->name == "button") animator = candidate;
}

void ButtonAnimationControl::SetAnimationState(ButtonAnimationState target_state) {
    curState = target_state;
    // The state may be set before OnStart has run, or after an earlier search found nothing, so it
    // looks again.
    if (!animator) FindAnimator();
    if (animator) animator->Play(curState == ButtonAnimationState::NOTIFIED ? "SHINY" : "SHADY");
}
