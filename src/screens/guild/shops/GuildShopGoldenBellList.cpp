/*
 * Shows the golden bells. Init also scrolls back to the start, while Refresh leaves the scroll
 * position alone.
 */
#include "screens/guild/shops/GuildShopGoldenBellList.h"

#include "engine/widgets/ScrollView.h"
#include "screens/guild/season/GoldenBellItem.h"

DESCRIBE(GuildShopGoldenBellList) {
    FIELD(itemScrollView, itemGrid);
}

void GuildShopGoldenBellList::Init() {
    Refresh();
    itemScrollView->ResetPosition();
}

void GuildShopGoldenBellList::Refresh() {
    GoldenBellItem::ShowAll(itemGrid);
}
