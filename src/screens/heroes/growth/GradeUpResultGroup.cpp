/*
 * Swaps a hero's old grade number for the new one under a flash of light, as a chain where tweens
 * and a timer start the next step. Init shows the old number and plays the opening tweens; their
 * end starts the first effects and the timer. The end of the blink brings the new number, and the
 * closing tweens end by hiding the node.
 */
#include "screens/heroes/growth/GradeUpResultGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/Tween.h"
#include "screens/party/HeroFaces.h"

// The tweens of the template call the four steps.
DESCRIBE(GradeUpResultGroup) {
    FIELD(blinkWhiteObj, contractingWhiteObj, fadingWhiteObj, arrowObj, buttonBackground, characterImage, labelLevel);
    FIELD(showTime);
    METHOD(OnCompleteOpenAnimation);
    METHOD(OnCompleteBlinkAnimation);
    METHOD(OnCompleteContracting);
    METHOD(OnCompleteCloseAnimation);
    CLICK(buttonBackground, OnCompleteCloseAnimation);
}

namespace {

enum { FIRST, SECOND };  // the groups of the tweens that come one after the other

void Show(const Ref<Node>& effect) {
    effect->SetActive(true);
    Tween::PlayGroup(effect, FIRST);
}

}  // namespace

void GradeUpResultGroup::Init(int charIdx, int gradeBefore) {
    level = gradeBefore;
    labelLevel->SetText(Text::Of(level));
    HeroFaces::ShowCommon(*characterImage, Util::GetCharcterIcon(charIdx));
    // All effects are hidden first, so a second showing does not begin with what the last one left
    // lit.
    for (const Ref<Node>& effect : {blinkWhiteObj, contractingWhiteObj, fadingWhiteObj, arrowObj})
        effect->SetActive(false);
    GetNode()->SetActive(true);
    Tween::PlayGroup(GetNode(), FIRST);
}

void GradeUpResultGroup::OnCompleteOpenAnimation() {
    Show(blinkWhiteObj);
    Show(contractingWhiteObj);
    // The timer runs beside the effects and does not wait for them; showTime counts from the end
    // of the opening tweens.
    Start(CloseLater());
}

Routine GradeUpResultGroup::CloseLater() {
    co_await Wait::RealSeconds(showTime);
    Tween::PlayGroup(GetNode(), SECOND);
}

void GradeUpResultGroup::OnCompleteContracting() {
    contractingWhiteObj->SetActive(false);
}

void GradeUpResultGroup::OnCompleteBlinkAnimation() {
    // level keeps the old grade, so with gradeBefore 3 the label goes from 3 to 4 here.
    labelLevel->SetText(Text::Of(level + 1));
    Tween::PlayGroup(blinkWhiteObj, SECOND);
    Show(fadingWhiteObj);
    Show(arrowObj);
}

// Also the click handler of buttonBackground, so a touch hides the group at once, without the
// closing tweens.
void GradeUpResultGroup::OnCompleteCloseAnimation() {
    GetNode()->SetActive(false);
}
