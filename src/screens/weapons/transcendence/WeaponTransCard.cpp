/*
 * Moves one card through its states by tweens. SetState is the entry: it picks the face and starts
 * a move or a turn, and the two completion methods carry on from there until the card is COMPLETE
 * or the callback has run. A turn leaves the card in PLAYING, so its owner must send it on to
 * MOVING.
 */
#include "screens/weapons/transcendence/WeaponTransCard.h"

#include "engine/motion/tween/TweenKinds.h"
#include "screens/weapons/transcendence/WeaponTransItem.h"

DESCRIBE(WeaponTransCard) {
    FIELD(mainContainer, cardBack, cardContainer, weapon, maxRotateCount, showHeight);
    METHOD(OnCompleteTweenRotatePartially, OnCompleteMoveAnimation);
}

namespace {

constexpr Vec3 TILT{0, 0, 15};
constexpr int OFF_THE_BACK = 10, OFF_THE_FRONT = 20;  // the groups of its half-turns

}  // namespace

void WeaponTransCard::Init(Action onTurned) {
    // A tween left running would go on moving the card after LieDown.
    for (const Ref<Tween>& tween : GetNode()->GetAll<Tween>()) tween->SetEnabled(false);
    LieDown();
    callback = std::move(onTurned);
    // SetState ignores a change to the same state, so a card already IDLE would not be set up
    // again without this.
    state = STATE::NONE;
    SetState(STATE::IDLE);
}

void WeaponTransCard::LieDown() {
    const Vec3& place = GetNode()->LocalPosition();
    GetNode()->SetLocalPosition({place.x, 0, place.z});
    GetNode()->SetLocalRotation(TILT);
    curRotateCount = 0;
}

void WeaponTransCard::SetState(STATE to) {
    using enum STATE;
    const bool isBusy = state == PLAYING || state == MOVING;
    if (to == state || (to == PLAYING && isBusy)) return;
    state = to;
    mainContainer->Get<MoveTween>()->SetEnabled(to == IDLE || to == COMPLETE);
    ShowFace(to == MOVING || to == COMPLETE);
    if (to == MOVING) return PlayMoveAnimation(true);
    if (to != PLAYING) return;

    curRotateCount = 0;
    // A raised card sinks first, still in PLAYING; OnCompleteMoveAnimation then starts the turn.
    if (GetNode()->LocalPosition().y >= showHeight) return PlayMoveAnimation(false);
    LieDown();
    PlayRotateAnimation();
}

void WeaponTransCard::ShowFace(bool front) {
    isFront = front;
    cardBack->SetActive(!front);
    cardContainer->SetActive(front);
}

void WeaponTransCard::PlayMoveAnimation(bool up) {
    isDirectionUp = up;
    const Ref<MoveTween> move = GetNode()->Get<MoveTween>();
    const Vec3& place = GetNode()->LocalPosition();
    const Vec3 low{place.x, 0, place.z}, high{place.x, showHeight, place.z};
    move->from = up ? low : high;
    move->to = up ? high : low;
    move->Restart();
}

void WeaponTransCard::OnCompleteMoveAnimation() {
    if (isDirectionUp) return SetState(STATE::COMPLETE);
    LieDown();
    PlayRotateAnimation();
}

void WeaponTransCard::PlayRotateAnimation() {
    Tween::PlayGroup(GetNode(), isFront ? OFF_THE_FRONT : OFF_THE_BACK);
}

void WeaponTransCard::OnCompleteTweenRotatePartially() {
    ShowFace(!isFront);
    // With maxRotateCount 1 the count goes 1, then 2: the first half-turn starts another and the
    // second ends it, with the back showing. MOVING then brings out the front.
    if (++curRotateCount <= maxRotateCount) return PlayRotateAnimation();
    GetNode()->SetLocalRotation(TILT);
    callback();
}
