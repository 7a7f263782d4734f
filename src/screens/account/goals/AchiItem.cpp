/*
 * Draws one achievement and takes the reward of its current step. What is shown comes from the
 * table row and the user's progress, read afresh by SetRewardData. A claim runs from
 * OnClickGetReward through the reply to CompleteReward, which starts the glow; the end of the glow
 * shows the next step and has the list sorted again. While the glow is enabled, Refresh and
 * further clicks do nothing. Rows are reused for other achievements, so a reply must be matched
 * with the id that the row shows by then.
 */
#include "screens/account/goals/AchiItem.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/tween/TweenKinds.h"
#include "engine/widgets/Progress.h"
#include "model/user/User.h"
#include "screens/account/goals/AccountAchievementGroup.h"
#include "screens/account/goals/AchievementTitle.h"
#include "tables/Tables.h"
#include "tables/rows/CAchievement.h"
#include "tables/rows/CArms.h"
#include "tables/texts/UIText.h"
#include "ui/helpers/Icons.h"
#include "ui/panels/Panel.h"
#include "ui/panels/links/RewardScreens.h"
#include "ui/views/Achievement.h"
#include "ui/views/Data.h"
#include "ui/widgets/ZYUIPartclePlay.h"

DESCRIBE(AchiItem) {
    FIELD(btnOnOnj, btnOffObj, fxPivot, GOInfoGrp, GOProcessGrp, GORewardBtnGrp, GOCompletedGrp, levelImage,
          levelImageBg, rewardIcon, barProgress, labelLevel, LBTitle, LBProgress, LBRewardNumber, fxButtonGlow);
    CLICK(GORewardBtnGrp, OnClickGetReward);
    METHOD(OnCompleteRewardAnimation);
}

using App::Enum::REWARD_TYPE;
using App::Net::RewardList;
using TBL::Data::CAchievement;

namespace {

constexpr float DIMMED = 0.3f;

// An achievement that the server has not counted yet stands at 0.
App::Net::Achievement ProgressOf(int achievement) {
    const Ref<App::Net::Achievement> progress = Global::Data::User().Achievements().GetOr(achievement);
    return progress ? *progress : App::Net::Achievement();
}

}  // namespace

AchiItem::State AchiItem::StateOf(int achievement) {
    const CAchievement row = Table::Reader().Achievement[achievement];
    const App::Net::Achievement progress = ProgressOf(achievement);
    // The level counts the steps already claimed. It is tested first, so AchLevel is not asked for
    // a step past the last. With a goal of 50 for the present step, a value of 50 is claimable and
    // 49 is in progress.
    if (progress.level >= row.MaxLevel()) return COMPLETED;
    return progress.value >= row.AchLevel(progress.level) ? CLAIMABLE : IN_PROGRESS;
}

void AchiItem::Init(int achievement) {
    // A glow that is scrolled away never ends, so the list hears of its claim here.
    if (fxButtonGlow->IsEnabled() && achievement != idx)
        GetNode()->GetAbove<AccountAchievementGroup>()->CallLater("ResetAchiList", 0);
    fxButtonGlow->SetEnabled(false);
    fxButtonGlow->GetNode()->SetActive(false);
    idx = achievement;
    SetRewardData();
}

// A glowing row waits: the end of its glow brings the next step.
void AchiItem::Refresh() {
    if (!fxButtonGlow->IsEnabled()) SetRewardData();
}

void AchiItem::SetRewardData() {
    const CAchievement row = Table::Reader().Achievement[idx];
    const App::Net::Achievement progress = ProgressOf(idx);
    const State state = StateOf(idx);
    const int goal = state == COMPLETED ? 0 : row.AchLevel(progress.level);

    // A reused row may have been dimmed and emptied by SetDisActiveData, so the alpha and the
    // groups are put back first.
    GetNode()->alpha = 1;
    GOInfoGrp->SetActive(true);
    GOProcessGrp->SetActive(true);
    GORewardBtnGrp->SetActive(state != COMPLETED);
    GOCompletedGrp->SetActive(state == COMPLETED);
    btnOnOnj->SetActive(state == CLAIMABLE);
    btnOffObj->SetActive(state != CLAIMABLE);
    if (state != COMPLETED) SetReward();

    levelImage->SetSpriteName(row.Icon());
    levelImageBg->SetSpriteName(row.Icon());
    // The cast keeps this from being an integer division, which would give 0 for every unfinished
    // level: 2 of 5 steps fills 0.4.
    levelImage->SetFill(state == COMPLETED ? 1 : static_cast<float>(progress.level) / row.MaxLevel());
    // The goal is 0 once all is completed, so the division is made only while in progress;
    // otherwise the bar is full.
    barProgress->SetValue(state == IN_PROGRESS ? static_cast<float>(progress.value) / goal : 1);
    LBProgress->SetText(Text::Format("{0}/{1}", progress.value, goal));
    labelLevel->SetText(Text::Format(Util::UIText("UI_ACHI_STEP_TITLE"), std::min(progress.level, row.MaxLevel()) + 1));
    LBTitle->SetText(AchievementTitle(row));
}

void AchiItem::SetReward() {
    const CAchievement row = Table::Reader().Achievement[idx];
    const int amount = row.Reward(ProgressOf(idx).level);
    const auto type = static_cast<REWARD_TYPE>(row.RewardType());
    if (type != REWARD_TYPE::WEAPON) {
        LBRewardNumber->SetText(Text::Of(amount));
        return rewardIcon->SetSpriteName(Util::GetRewardTypeIconName(type, 0));
    }
    const auto weapon = Table::Reader().Arms.Find(row.RewardValue());
    LBRewardNumber->SetText(Text::Format("x{0}", amount));
    // The grade has two digits, so grade 3 gives "weapon_grade_03". A weapon that is not in the
    // table gets the picture of grade 1.
    rewardIcon->SetSpriteName(Text::Format("weapon_grade_{0:00}", weapon ? weapon.RealGrade() : 1));
}

void AchiItem::SetDisActiveData() {
    GetNode()->alpha = DIMMED;
    for (const Ref<Node>& part : {GOInfoGrp, GORewardBtnGrp, GOProcessGrp}) part->SetActive(false);
}

void AchiItem::OnClickGetReward() {
    // The glow has to be tested as well, since the next step may already be claimable while the
    // glow of the last one still runs.
    if (StateOf(idx) != CLAIMABLE || fxButtonGlow->IsEnabled()) return;
    // The id is copied, because by the time of the reply the row may show another achievement or
    // be gone. The reward window opens in either case, except for the two kinds of diamonds.
    const auto take = [achievement = idx, self = Lease(this)](const RewardList& rewards) {
        if (self) self->CompleteReward(achievement);
        const auto type = static_cast<REWARD_TYPE>(Table::Reader().Achievement[achievement].RewardType());
        if (type == REWARD_TYPE::DIAMOND || type == REWARD_TYPE::FREE_DIAMOND) return;
        Global::UI::Panel().ShowPanel(App::UI::RewardsOpening{.rewards = {rewards}});
    };
    Global::UI::Data().Achievement().GetAchiReward(idx, take);
}

void AchiItem::CompleteReward(int achievement) {
    // The row has moved on to another achievement, so it must not glow for this one; the list is
    // just built again.
    if (achievement != idx) return GetNode()->GetAbove<AccountAchievementGroup>()->ResetAchiList();
    if (!fxCompleteAchievement)
        fxCompleteAchievement = Make<ZYUIPartclePlay>(fxPivot, "Effects/Common/UI/eff_AchiList_Glow");
    fxCompleteAchievement->Play();
    fxButtonGlow->GetNode()->SetActive(true);
    fxButtonGlow->Restart();
}

void AchiItem::OnCompleteRewardAnimation() {
    // Init turns the glow off before the list is reset. If it were still on, giving this row
    // another achievement would ask for a second reset.
    Init(idx);
    GetNode()->GetAbove<AccountAchievementGroup>()->ResetAchiList();
}
