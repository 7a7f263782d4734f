/*
 * Compares each sprite with the screen size at every physics step and sets it only when they
 * differ; absent sprites are skipped.
 */
#include "ui/helpers/ConvertBackground.h"

#include "engine/draw/Sprite.h"
#include "ui/helpers/ScreenFit.h"

DESCRIBE(ConvertBackground) {
    OPTIONAL_FIELD(bg, horiBg, vertiBg);
}

void ConvertBackground::OnPhysics() {
    const Vec2 size = ScreenFit::SizeFor(OwnNode());
    if (bg && bg->Size() != size) bg->SetSize(size);
    if (horiBg && horiBg->Size().x != size.x) horiBg->SetWidth(size.x);
    if (vertiBg && vertiBg->Size().y != size.y) vertiBg->SetHeight(size.y);
}
