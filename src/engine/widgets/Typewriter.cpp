/*
 * Counts letters up with the frame time and limits the label to that many; finishing or disabling
 * lifts the limit again.
 */
#include "engine/widgets/Typewriter.h"

#include "engine/base/Numbers.h"
#include "engine/base/Time.h"
#include "engine/draw/Label.h"

DESCRIBE(Typewriter) {
    FIELD(speed);
    METHOD(ResetToBeginning);
}

void Typewriter::ResetToBeginning() {
    const auto label = OwnNode().Get<Label>();
    if (!label || !IsLive()) return;
    text = label->GetText();
    letters = 0;
    label->visibleLetters = 0;
    typing = true;
}

void Typewriter::Finish() {
    // Read before OnDisable clears it, so finishing twice raises the event once.
    const bool wasTyping = typing;
    OnDisable();
    if (wasTyping) onFinished();
}

void Typewriter::OnDisable() {
    typing = false;
    if (const auto label = OwnNode().Get<Label>()) label->visibleLetters.reset();
}

void Typewriter::OnLateFrame() {
    const auto label = OwnNode().Get<Label>();
    if (!label) return;
    if (label->GetText() != text) ResetToBeginning();
    if (!typing) return;
    // Fractions are kept: at 20 letters a second a frame of 0.02 seconds adds only 0.4.
    letters += speed * Time::Delta();
    label->visibleLetters = ToInt(letters);
    if (letters >= label->LetterCount()) Finish();
}
