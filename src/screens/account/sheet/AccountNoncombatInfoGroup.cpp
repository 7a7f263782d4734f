/*
 * Writes the bonuses to income and the count of dance rewards. Several figures are a sum from
 * SheetFigures::Bonus put into text by Written. The others have their own source: the return
 * reward comes from the stats of the RETURN deck, and the box bonus from the level table.
 * SetEcononmy is the way in and calls SetFeverGem.
 */
#include "screens/account/sheet/AccountNoncombatInfoGroup.h"

#include "core/enums/DECK_SLOT.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/widgets/Progress.h"
#include "model/user/User.h"
#include "screens/account/sheet/SheetFigures.h"
#include "tables/Tables.h"
#include "tables/lookups/AccountLvMap.h"
#include "ui/views/Data.h"
#include "ui/views/GameSpeed.h"

DESCRIBE(AccountNoncombatInfoGroup) {
    FIELD(labelExpBonus, labelBoxBonus, labelFeverGem, labelWembGetGold, labelWembUpgradeCostDecrease,
          labelCharUpgradeCostDecrease, labelWembGetGoldTimeDecrease, barFeverGem);
}

using namespace SheetFigures;
using App::UI::STATS_UNIT_TYPE;
using Global::Data::User;

namespace {

// Fixes the PRICE target for the lines here. Callers pass floats, which become a BigInteger on the
// way in.
std::string Written(STATS stat, const BigInteger& value, STATS_UNIT_TYPE unit = STATS_UNIT_TYPE::WEAPON) {
    return Global::UI::Data().GetStatsString(App::Enum::STAT_TARGET::PRICE, stat, unit, value);
}

}  // namespace

void AccountNoncombatInfoGroup::SetEcononmy() {
    using enum STATS;
    // A return counts with the weapons that are kept for it.
    const float karma = User().GetPlayerStats(static_cast<int>(App::Enum::DECK_SLOT::RETURN))[REBIRTH_REWARD];
    // The unit is CHAR for this line alone; the others take the default.
    labelExpBonus->SetText(Written(REBIRTH_REWARD, karma, STATS_UNIT_TYPE::CHAR));
    labelBoxBonus->SetText(Text::Format("{0}%", Table::GenData().AccountLv.BoxDesc() * 100));
    SetFeverGem();
    labelWembGetGold->SetText(Written(QUEST_REWARD, Bonus(QUEST_REWARD)));
    labelWembUpgradeCostDecrease->SetText(Written(QUEST_PRICE, Bonus(QUEST_PRICE)));
    labelCharUpgradeCostDecrease->SetText(Written(HERO_PRICE, Bonus(HERO_PRICE)));
    // The shop's part counts in whole seconds.
    const float seconds = Bonus(QUEST_TIME) + ToInt(User().ShopBuff().Get(SHOP_BUFF::DANCE_TIME_DOWN));
    labelWembGetGoldTimeDecrease->SetText(Written(QUEST_TIME, seconds));
}

void AccountNoncombatInfoGroup::SetFeverGem() {
    const int found = User().DanceReward()->Count(), most = User().DanceMaxReward();
    std::string text = Text::Format("{0}/{1}", found, most);
    App::UI::GameSpeed& speed = Global::UI::Data().GameSpeed();
    // The result is dropped; what counts is that the call comes before diaBonus is read.
    speed.GetSpeed();
    // The extra goes into the text only. With 3 of 10 found and an extra of 5 the label reads
    // 3/10(+5), while the bar stays at 3 of 10.
    if (speed.diaBonus) text += Text::Format("(+{0})", Table::Const("STAGE_BOX_Plus_Value"));
    labelFeverGem->SetText(text);
    // The cast keeps 3 of 10 at 0.3, where whole numbers would give 0. A maximum of 0 leaves the
    // bar empty instead of dividing by it.
    barFeverGem->SetValue(most > 0 ? static_cast<float>(found) / most : 0);
}
