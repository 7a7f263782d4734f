/*
 * On an iPhone X, SetWidget gives its node the same offset on the left and right and then has the
 * layout refreshed; elsewhere it changes nothing.
 */
#include "ui/helpers/IPhoneXAnchorWidget.h"

#include "core/Global.h"
#include "engine/widgets/Layout.h"

DESCRIBE(IPhoneXAnchorWidget) {}

void IPhoneXAnchorWidget::SetWidget() {
    if (!Global::IsIPhoneX) return;
    Placement& placement = OwnNode().placement;
    placement.left = placement.right = Global::IPhoneXOffset;
    UpdateAnchors();
}

void IPhoneXAnchorWidget::UpdateAnchors() {
    Layout::Refresh(OwnNode());
}
