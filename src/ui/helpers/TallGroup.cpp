/*
 * Fits a node to the window when it is created and at each resize, enlarging it, lowering it or
 * both.
 */
#include "ui/helpers/TallGroup.h"

#include "engine/draw/Screen.h"
#include "engine/widgets/Layout.h"
#include "ui/helpers/TallPlace.h"

DESCRIBE(TallGroup) {
    FIELD(width, lower);
}

void TallGroup::OnCreate() {
    // Read before the first Fit, which may overwrite it.
    usualTop = OwnNode().placement.top;
    Screen::Resized().Add(On(this, &TallGroup::Fit));
    Fit();
}

void TallGroup::Fit() {
    Node& node = OwnNode();
    const bool isTall = TallPlace::IsWindowTall();
    if (width > 0) {
        const float growth = isTall ? Screen::Units().x / width : 1;
        node.SetLocalScale(Vec3::All(growth));
        node.placement.size.reset();
        // Divided by the growth, so that the scaled box fills the screen again: 720 units at a
        // growth of 1.2 give 600.
        if (isTall) node.placement.size = Screen::Units() / growth;
    }
    if (lower > 0) node.placement.top = isTall ? usualTop.value_or(0) + lower : usualTop;
    Layout::Refresh(node);
}
