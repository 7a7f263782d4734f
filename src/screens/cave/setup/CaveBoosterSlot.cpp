/*
 * Fills one booster tile: the icon comes from its CaveBuffInfo row, and ownership decides
 * brightness, badge and shine.
 */
#include "screens/cave/setup/CaveBoosterSlot.h"

#include "engine/draw/Sprite.h"
#include "engine/widgets/Button.h"
#include "tables/Tables.h"
#include "tables/rows/CCaveBuffInfo.h"

DESCRIBE(CaveBoosterSlot) {
    FIELD(picture, owned, shine);
}

void CaveBoosterSlot::Init(int idx, bool isOwned, std::function<void()> onClick) {
    picture->SetSpriteName(Table::Reader().CaveBuffInfo[idx].Icon());
    picture->tint = isOwned ? Color::Bytes(227, 227, 227) : Color::Bytes(133, 133, 133);
    owned->SetActive(isOwned);
    shine->SetActive(isOwned);
    // Set for owned and unowned boosters alike; the caller's handler decides what a tap does.
    picture->GetNode()->Get<Button>()->onClick.Set(std::move(onClick));
}
