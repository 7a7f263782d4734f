/*
 * Fills a panel that splits the karma of the latest return into its bonuses. Init shows the node,
 * restarts its tween and hands over to SetData, which reads the user's latest return info and
 * writes one label after another. Rates are kept as fractions, 0.3 for 30 percent, and become
 * percentages when they are written. The shop's buff is looked up as it runs now, while the team
 * level and the lucky coin come from the stored info.
 */
#include "screens/returns/ReturnedPanelExpDetailGroup.h"

#include "core/enums/SHOP_BUFF.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/TableLayout.h"
#include "model/rules/GameStats.h"
#include "model/user/User.h"
#include "screens/returns/ReturnTerms.h"
#include "tables/Tables.h"
#include "tables/lookups/AccountLvMap.h"
#include "tables/rows/CShop.h"
#include "tables/texts/UIText.h"

DESCRIBE(ReturnedPanelExpDetailGroup) {
    FIELD(doubleBonusInfoObj, eventBuffBonusInfoObj, buttonClose, itemGrid, labelStageTitle, labelStageExp,
          labelTeamLvTitle, labelTeamLvExp, labelBuffTitle, labelBuffExp, labelItemExp, labelLuckyCoinExp);
    CLICK(buttonClose, OnClickButtonClose);
}

namespace {

struct ShopBonus {
    int level = 0;
    float rate = 0;
};

// Without a running buff the level and rate stay 0; with several, the last one met in the user's
// shops wins.
ShopBonus RunningKarmaBuff() {
    ShopBonus bonus;
    for (const auto& [idx, item] : Global::Data::User().Shops()) {
        const auto row = Table::Reader().Shop.Find(item->Index());
        // A Lifetime of 1 or more means that the buff can run out, so it counts while TTL is not
        // 0. With a Lifetime below 1, TTL is not looked at.
        if (!row || row.Type() != App::Enum::SHOP_BUFF::KARMA_UP || (row.Lifetime() >= 1 && item->TTL() == 0)) continue;
        bonus = {item->Level(), static_cast<float>(App::Game::GameStats::GetShopBuffValue(item->Level(), row))};
    }
    return bonus;
}

std::string Percent(float rate) {
    return Text::Format("+{0}%", rate * 100);
}

}  // namespace

void ReturnedPanelExpDetailGroup::Init(const BigInteger& expReward) {
    GetNode()->SetActive(true);
    GetNode()->Get<Tween>()->Restart();
    SetData(expReward);
}

void ReturnedPanelExpDetailGroup::SetData(const BigInteger& /*expReward*/) {
    App::Data::User& user = Global::Data::User();
    // Dereferenced at once, so a latest return must exist before this panel is filled.
    const App::Data::LatestReturnInfo& info = *user.GetLatestReturnInfo();
    const float team = Table::GenData().AccountLv.GetOr(info.teamLv).SoulIncrease();  // before this return raised it
    const ShopBonus shop = RunningKarmaBuff();

    labelStageTitle->SetText(Text::Format(Util::UIText("UI_EXPINFO_REACHSTAGE"), info.stageNow));
    labelStageExp->SetText(ReturnTerms::Short(info.baseReward));
    labelTeamLvTitle->SetText(Text::Format(Util::UIText("UI_EXPINFO_TEAMLVBONUS"), info.teamLv));
    labelTeamLvExp->SetText(Percent(team));
    labelBuffTitle->SetText(Text::Format(Util::UIText("UI_EXPINFO_GAINEXPBONUS"), shop.level));
    labelBuffExp->SetText(Percent(shop.rate));
    labelLuckyCoinExp->SetText(Percent(info.bonusRateByLuckyCoin));

    // What the other rows leave. A party level that this very return raised must not make it negative, nor a
    // rounding error turn 30 into 29.
    const float rest = (info.bonusRate - team - shop.rate - info.bonusRateByLuckyCoin) * 100 + 0.001f;
    // A total of 1.0 with 0.4 for the team, 0.2 from the shop and 0.1 from the coin leaves 0.3,
    // which shows as +30%.
    labelItemExp->SetText("+" + ReturnTerms::Short(std::max(rest, 0.f)) + "%");

    doubleBonusInfoObj->SetActive(info.isDouble);
    eventBuffBonusInfoObj->SetActive(info.isEventBuff);
    // Laid out last, after the two nodes above have been switched on or off.
    itemGrid->Reposition();
}
