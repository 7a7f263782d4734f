/*
 * Multiplies the node's scale while pressed and restores the remembered one on release or
 * disabling.
 */
#include "engine/widgets/PressScale.h"

DESCRIBE(PressScale) {
    FIELD(pressed);
    METHOD(OnPress);
}

void PressScale::OnPress(bool down) {
    // Restoring first keeps a repeated press from shrinking it twice.
    if (rest) OwnNode().SetLocalScale(*rest);
    rest.reset();
    if (!down) return;
    rest = OwnNode().LocalScale();
    OwnNode().SetLocalScale(*rest * pressed);
}
