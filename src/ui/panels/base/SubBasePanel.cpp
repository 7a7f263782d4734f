/*
 * Fits the overlay's ground and touch barrier to the screen at each opening and resize, and hides
 * the node on closing.
 */
#include "ui/panels/base/SubBasePanel.h"

#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "ui/helpers/ScreenFit.h"

DESCRIBE(SubBasePanel) {
    OPTIONAL_FIELD(bg, barrier);
}

void SubBasePanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    Fit();
    Screen::Resized().Add(On(this, &SubBasePanel::Fit));
}

void SubBasePanel::EndPanel() {
    BasePanel::EndPanel();
    // A listener of onFinshed may have opened it again; then the node must stay shown.
    if (!IsShown()) GetNode()->SetActive(false);
}

void SubBasePanel::Fit() {
    const Vec2 size = ScreenFit::SizeFor(OwnNode());
    if (bg) bg->SetSize(size);
    if (barrier) barrier->touchSize = size;
}
