/*
 * Writes a cave distance in whole metres, so 12.3 reads 12m, or a fixed text when it is not above
 * 0.
 */
#include "screens/account/sheet/AccountCaveGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "tables/texts/UIText.h"

DESCRIBE(AccountCaveGroup) {
    FIELD(labelBestRecord);
}

void AccountCaveGroup::SetData(float distanceRecord) {
    labelBestRecord->SetText(distanceRecord > 0 ? Text::Format("{0:N0}m", distanceRecord)
                                                : Util::UIText("UI_Cave_Distance_01"));
}
