/*
 * Matches the ground's height to the screen, at Init and at every resize, and refreshes the
 * frames' anchors again and again while the panel is active.
 */
#include "ui/panels/base/VerticalBasePanel.h"

#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/widgets/Layout.h"
#include "ui/helpers/ScreenFit.h"

DESCRIBE(VerticalBasePanel) {
    OPTIONAL_FIELD(bg, frames);
    METHOD(UpdateFrameAnchors);
}

void VerticalBasePanel::Init(UI_PANEL id, const Args& arguments) {
    BasePanel::Init(id, arguments);
    Fit();
    Screen::Resized().Add(On(this, &VerticalBasePanel::Fit));
    if (!frames) return;
    ScreenFit::MakeOpaqueBesideNotch(frames);
    // Called by name, so UpdateFrameAnchors must stay under METHOD in DESCRIBE.
    CallRepeating("UpdateFrameAnchors", 1, 1);
}

void VerticalBasePanel::Fit() {
    if (bg) bg->SetHeight(ScreenFit::SizeFor(OwnNode()).y);
}

void VerticalBasePanel::UpdateFrameAnchors() {
    if (!frames || !GetNode()->IsActiveInHierarchy()) return;
    UpdateMainWidgetAnchors();
    Layout::Settle(*frames);
}
