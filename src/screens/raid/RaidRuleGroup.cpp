/*
 * Shows the raid rules in one label, a page at a time; the page index outlives hiding, and each
 * enabling draws the current page anew.
 */
#include "screens/raid/RaidRuleGroup.h"

#include <array>

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "tables/Tables.h"
#include "tables/texts/UIText.h"

DESCRIBE(RaidRuleGroup) {
    FIELD(buttonNext, labelInfo);
    CLICK(buttonNext, NextDesc);
}

namespace {

constexpr std::array PAGES{"UI_RAID_31", "UI_RAID_32", "UI_RAID_33", "UI_RAID_34"};

}  // namespace

void RaidRuleGroup::NextDesc() {
    // Wraps round after the last page: from 3, (3 + 1) % 4 gives 0.
    transInfoDesc = (transInfoDesc + 1) % PAGES.size();
    SetTransDesc();
}

// The second page tells how soon the next hero runs in.
void RaidRuleGroup::SetTransDesc() {
    labelInfo->SetText(Text::Format(Util::UIText(PAGES[transInfoDesc]), Table::Const("Raid_Char_Enter_Time")));
}
