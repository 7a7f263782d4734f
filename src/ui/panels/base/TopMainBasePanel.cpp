/*
 * Takes only the width from ScreenFit's size for the panel's node; the strip's height stays.
 */
#include "ui/panels/base/TopMainBasePanel.h"

#include "engine/draw/Sprite.h"
#include "ui/helpers/ScreenFit.h"

DESCRIBE(TopMainBasePanel) {
    FIELD(topBg);
}

void TopMainBasePanel::ConvertTopBg() {
    topBg->SetWidth(ScreenFit::SizeFor(OwnNode()).x);
}
