/*
 * Offers a redraw of the fork's rewards for diamonds. Init shows the price and covers the button
 * when the diamonds do not reach; a touch hands the stored callback to the dungeon view, which
 * carries out the reset.
 */
#include "screens/dungeon/DgForkResetItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/user/User.h"
#include "screens/dungeon/DgRewardResetPanel.h"
#include "ui/panels/Panel.h"
#include "ui/views/Data.h"
#include "ui/views/Dungeon.h"

DESCRIBE(DgForkResetItem) {
    FIELD(GODetailBtn, GOResetBtn, GOResetCoverBtn, LBResetCost);
    CLICK(GODetailBtn, ClickResetInfoBtn);
    CLICK(GOResetBtn, ClickRewardResetBtn);
}

void DgForkResetItem::Init(Action onChanged) {
    changed = std::move(onChanged);
    const float cost = Global::UI::Data().Dungeon().resetRewardCost();
    LBResetCost->SetText(Text::Of(cost));
    // The cover shows the diamonds as they stood at this call; it changes only when Init runs
    // again.
    GOResetCoverBtn->SetActive(!Global::Data::User().Assets()[App::Enum::ASSET::DIAMOND]->CheckCost(cost));
}

void DgForkResetItem::ClickRewardResetBtn() {
    Global::UI::Data().Dungeon().RewardReset(changed);
}

void DgForkResetItem::ClickResetInfoBtn() {
    Global::UI::Panel().ShowPanel(DgRewardResetPanel::Opening{DgRewardResetPanel::PANEL_TYPE::DG_REWARD_SELECTE});
}
