/*
 * Fills a reward card with the picture and number of one kind of box.
 */
#include "screens/dungeon/DgClearBoxItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "tables/Tables.h"
#include "tables/lookups/ArmsBoxDesc.h"

DESCRIBE(DgClearBoxItem) {
    FIELD(SPIconBox, LBNum);
}

void DgClearBoxItem::Init(int box, int count) {
    constexpr int LARGE_PICTURE = 10001;
    const auto row = Table::GenData().ArmsBoxDesc[box];
    SPIconBox->SetSpriteName(row.SmallIconSprite());
    // Both cases set the scale, so a card filled again with another box gets its full size back.
    SPIconBox->GetNode()->SetLocalScale(Vec3::All(row.BoxID() == LARGE_PICTURE ? 0.8f : 1));
    LBNum->SetText(Text::Format("X{0}", count));
}
