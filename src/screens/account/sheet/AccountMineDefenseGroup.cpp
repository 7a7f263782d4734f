/*
 * Writes the best wave of the player's mine; without mine data the label keeps its former text.
 */
#include "screens/account/sheet/AccountMineDefenseGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"

DESCRIBE(AccountMineDefenseGroup) {
    FIELD(labelBestRecord);
}

void AccountMineDefenseGroup::SetData() {
    if (const auto& mine = Global::Data::User().Mine()) labelBestRecord->SetText(Text::Of(mine->bestWaveRecord, "N0"));
}
