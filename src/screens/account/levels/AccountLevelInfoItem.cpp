/*
 * Fills one row of the level list from its table row and tints it by whether it is the selected
 * one.
 */
#include "screens/account/levels/AccountLevelInfoItem.h"

#include "engine/base/Text.h"
#include "engine/content/Look.h"
#include "engine/draw/Label.h"

DESCRIBE(AccountLevelInfoItem) {
    FIELD(uncheckedBG, checkedBG, labelPartyLv, labelReborn, labelBox, labelChar);
}

void AccountLevelInfoItem::SetData(TBL::Data::CAccountLv level, bool isSelected) {
    SetSelect(isSelected);
    labelPartyLv->SetText(Text::Format("LV{0}", level.AccountLevel()));
    // The bonus is a fraction in the table, so 0.25 is written as 25 %.
    labelReborn->SetText(Text::Format("{0} %", level.SoulIncrease() * 100));
    labelBox->SetText(Text::Format("{0} %", level.ArmsboxDesc() * 100));
    labelChar->SetText(Text::Of(level.CharLvMax()));
}

void AccountLevelInfoItem::SetSelect(bool isSelected) {
    uncheckedBG->SetActive(!isSelected);
    checkedBG->SetActive(isSelected);
    // Both cases set a tint, so a later call with false takes the gold back. labelPartyLv is not
    // in the list below and keeps its own tint.
    const Color colour = isSelected ? *Look::FindColour("gold") : Color::White();
    for (const Ref<Label>& label : {labelReborn, labelBox, labelChar}) label->tint = colour;
}
