/*
 * Opens by playing a group of tweens forward and closes by playing the same group in reverse,
 * hiding the node only when the panel's tween has finished.
 */
#include "app/showcase/ShowcaseWindow.h"

#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Input.h"

namespace {
constexpr int OPENING = 1;
}

DESCRIBE(ShowcaseWindow) {
    FIELD(mainPanel, close);
    METHOD(Close);
}

void ShowcaseWindow::OnCreate() {
    close->onClick.Add(On(this, &ShowcaseWindow::Close));
}

void ShowcaseWindow::OnFrame() {
    if (Input::WentDown(Key::ESCAPE)) Close();
}

void ShowcaseWindow::Open() {
    GetNode()->SetActive(true);
    // A closing leaves Hide on this event; uncleared, it would hide the window as soon as the
    // opening ended.
    mainPanel->Get<Tween>()->onFinished.Clear();
    Tween::PlayGroup(mainPanel, OPENING);
}

void ShowcaseWindow::Close() {
    mainPanel->Get<Tween>()->onFinished.Set(On(this, &ShowcaseWindow::Hide));
    for (const Ref<Tween>& tween : Tween::OfGroup(mainPanel, OPENING)) {
        tween->SetEnabled(true);
        tween->PlayReverse();
    }
}
