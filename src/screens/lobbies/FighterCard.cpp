/*
 * Draws a fighter's card and moves its face with the state of the rage. ShowUnit sets up a living
 * fighter, SetCharing switches size, colour and face height together, and SetDeadState swaps the
 * icon and drops the face. Subclasses change the icon and the charged colour through IconOf and
 * ActiveLook.
 */
#include "screens/lobbies/FighterCard.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "ui/helpers/CharacterIcons.h"
#include "ui/views/Unit.h"

DESCRIBE(FighterCard) {
    FIELD(faceGrp, gradeGrp, bgGrp, icon, background, labelGrade);
}

namespace {

constexpr float WIDTH = 117, LOW = 154, HIGH = 179;
constexpr float RESTING = 13, RAISED = 42, FALLEN = -20;
constexpr Color GOLD{246 / 255.f, 205 / 255.f, 0, 1}, BLUE{58 / 255.f, 93 / 255.f, 121 / 255.f, 1};

}  // namespace

std::string FighterCard::IconOf(bool isDead) const {
    return Util::GetCharcterIcon(unit->idx, isDead);
}

Color FighterCard::ActiveLook() const {
    return GOLD;
}

void FighterCard::ShowUnit() {
    icon->SetSpriteName(IconOf(false));
    gradeGrp->SetActive(unit->Grade() != 0);
    labelGrade->SetText(Text::Of(unit->Grade()));
    // Death hides this group, so a card used again has to bring it back.
    bgGrp->SetActive(true);
    SetCharing(true);
}

void FighterCard::SetCharing(bool isAble) {
    // The base goes first, as FaceHeight reads its isCharing for the goal of the move. A charge
    // lifts the face from 13 to 42, and its end brings it back.
    RageCard::SetCharing(isAble);
    background->SetSize({WIDTH, isAble ? HIGH : LOW});
    background->tint = isAble ? ActiveLook() : BLUE;
    MoveFace(isAble ? RESTING : RAISED, FaceHeight());
}

float FighterCard::FaceHeight() const {
    return isCharing ? RAISED : RESTING;
}

void FighterCard::MoveFace(float from, float to) {
    const auto move = faceGrp->Get<MoveTween>();
    move->from = {0, from, 0};
    move->to = {0, to, 0};
    move->Restart();
}

void FighterCard::DeadPc(int charIdx) {
    if (Shows(charIdx)) SetDeadState();
}

void FighterCard::SetDeadState() {
    Die();
    icon->SetSpriteName(IconOf(true));
    bgGrp->SetActive(false);
    gradeGrp->SetActive(false);
    // Starts from the present height, so a face caught halfway does not jump.
    MoveFace(faceGrp->LocalPosition().y, FALLEN);
}
