#pragma once

#include "engine/scene/Node.h"

class WeaponTransItem;

// A card of the daily draw. It swings face down, turns over in two halves, then rises with its weapon; a raised one
// sinks before it turns again. The template says how it moves.
class WeaponTransCard : public Component {
    COMPONENT(WeaponTransCard, Component)
    NESTED_NAMED_ENUM(STATE, NONE, IDLE, PLAYING, MOVING, COMPLETE);

    // Lays it face down, whatever it was doing. `callback` follows each turn-over.
    void Init(Action callback);
    // A card that moves or turns cannot be turned.
    void SetState(STATE to);
    STATE State() const { return state; }
    bool IsTurning() const { return state == STATE::PLAYING && curRotateCount <= maxRotateCount; }
    const Ref<WeaponTransItem>& Weapon() const { return weapon; }

private:
    void LieDown();
    void ShowFace(bool front);
    void PlayMoveAnimation(bool up);
    void PlayRotateAnimation();
    void OnCompleteTweenRotatePartially();
    void OnCompleteMoveAnimation();

    Ref<Node> mainContainer, cardBack, cardContainer;
    Ref<WeaponTransItem> weapon;
    int maxRotateCount = 1;  // half-turns after the first
    float showHeight = 92;

    STATE state = STATE::NONE;
    bool isFront = false;
    bool isDirectionUp = false;
    int curRotateCount = 0;
    Action callback;
};
