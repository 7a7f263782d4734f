/*
 * Writes the party level and three of its bonuses into labels, and opens the level info panel from
 * the detail button. The level and the bonuses are read from one lookup, so titles and numbers
 * belong together.
 */
#include "screens/account/levels/AccountLevelBonusInfoGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "tables/Tables.h"
#include "tables/lookups/AccountLvMap.h"
#include "tables/texts/UIText.h"
#include "ui/panels/Panel.h"

DESCRIBE(AccountLevelBonusInfoGroup) {
    FIELD(labelPartyLv, labelRebornExpTitle, labelRebornExp, labelShopWeaponBonusTitle, labelShopWeaponBonus,
          labelUpgradeMaxTitle, labelUpgradeMax, buttonDetail);
    CLICK(buttonDetail, OnClickDetailBtn);
}

void AccountLevelBonusInfoGroup::SetData() {
    const Table::Ganerate::AccountLvMap& bonus = Table::GenData().AccountLv;
    const int level = bonus.PartyLv();
    // Puts the party level into the pattern of each title.
    const auto title = [level](std::string_view key) { return Text::Format(Util::UIText(key), level); };
    labelPartyLv->SetText(Text::Of(level));
    labelRebornExpTitle->SetText(title("UI_LV_PER_RETURN_KARMA_TEXT"));
    // The rate is a fraction: 0.5 reads as "50 %". The box bonus below is treated the same, while
    // the upgrade maximum is shown as it stands.
    labelRebornExp->SetText(Text::Format("{0} %", bonus.SoulIncrease() * 100));
    labelShopWeaponBonusTitle->SetText(title("UI_LV_PER_WP_BOX_BONUS_TEXT"));
    labelShopWeaponBonus->SetText(Text::Format("{0} %", bonus.BoxDesc() * 100));
    labelUpgradeMaxTitle->SetText(title("UI_LV_PER_CHARACTER_UPGRADE_TEXT"));
    labelUpgradeMax->SetText(Text::Of(bonus.CharLvMax()));
}

void AccountLevelBonusInfoGroup::OnClickDetailBtn() {
    Global::UI::Panel().ShowPanel(App::Enum::UI_PANEL::ACCOUNT_LEVEL_INFO_PANEL);
}
