/*
 * Writes six mission bonuses, each worked out from the player's stats by SheetFigures.
 */
#include "screens/account/sheet/AccountMissionInfoGroup.h"

#include "engine/draw/Label.h"
#include "screens/account/sheet/SheetFigures.h"
#include "ui/views/Data.h"

DESCRIBE(AccountMissionInfoGroup) {
    FIELD(labelMissionBox, labelMissionWp, labelMissionStone, labelMissionWater, labelMissionMedal, labelMissionStat);
}

using namespace SheetFigures;

void AccountMissionInfoGroup::SetData() {
    using enum STATS;
    // A shop item is named only where it adds to the stat; the calls without one use the default
    // item.
    labelMissionBox->SetText(BonusText(MISSION_BOX_CHANCE, SHOP_BUFF::MISSION_BOX_RATE_UP));
    labelMissionWp->SetText(BonusText(MISSION_WEAPON_CHANCE));
    labelMissionStone->SetText(BonusText(MISSION_STONE_CHANCE));
    // The water label carries the box ticket chance.
    labelMissionWater->SetText(BonusText(MISSION_BOX_TICKET_CHANCE, SHOP_BUFF::MISSION_BOX_TICKET_RATE_UP));
    labelMissionMedal->SetText(BonusText(MISSION_COIN_RATE_UP));
    // The power bonus is passed on as a float, whereas BonusText turns its sum into a BigInteger
    // first.
    labelMissionStat->SetText(Global::UI::Data().GetStatsStringFloat(
        App::Enum::STAT_TARGET::GROUP, MISSION_STAT_UP, App::UI::STATS_UNIT_TYPE::WEAPON,
        Bonus(MISSION_STAT_UP, SHOP_BUFF::MISSION_POWER_UP)));
}
