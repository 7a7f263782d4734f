/*
 * Fills one row of the goal list from a reward row and the player's record. A tap goes up to the
 * panel above, which decides which row is marked, so the row never marks itself.
 */
#include "screens/guild/season/GuildOreChallengeListItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "model/rules/GuildUtil.h"
#include "model/user/User.h"
#include "screens/guild/season/GuildOreChallengePanel.h"

DESCRIBE(GuildOreChallengeListItem) {
    FIELD(focusGroup, labelGoal, labelReward, labelBonusWeapon, labelBonusGem);
    METHOD(OnClick);
}

void GuildOreChallengeListItem::Init(TBL::Data::CCandyReward goal) {
    const int record = Global::Data::User().BestCandyRecord();
    idx = goal.Index();
    labelGoal->SetText(Text::Of(goal.Artifact()));
    labelReward->SetText(Text::Of(idx));
    labelBonusWeapon->SetText(Text::Of(GuildUtil::GetBonusRewardAmountWeapon(goal, record)));
    labelBonusGem->SetText(Text::Of(GuildUtil::GetBonusRewardAmountGem(goal, record)));
    // Starts unmarked; the panel sets the marks through SetChallangeIndex once the rows are
    // filled.
    SetFocus(false);
}

void GuildOreChallengeListItem::SetFocus(bool is_focus) {
    focusGroup->SetActive(is_focus);
}

void GuildOreChallengeListItem::OnClick() {
    GetNode()->GetAbove<GuildOreChallengePanel>()->SetChallangeIndex(idx);
}
