/*
 * Shows one daily quest from its table row and the user's progress. StateOf derives a single state
 * from both, and SetData uses it to choose the button and the marks; DailyQuestPanel sorts and
 * counts by the same function, so rows and list agree. Clicks are handed up to the panel together
 * with the quest's ID, and the panel does the claiming.
 */
#include "screens/quests/DailyQuestItem.h"

#include "core/enums/STORY_MAP.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Progress.h"
#include "model/user/Notifier.h"
#include "model/user/User.h"
#include "screens/quests/DailyQuestPanel.h"
#include "tables/lookups/ArmsBoxDesc.h"
#include "tables/rows/CDailyQuest.h"
#include "tables/rows/CMapData.h"
#include "ui/helpers/RewardNames.h"

DESCRIBE_RECORD(DailyQuestItem::RewardInfo) {
    FIELD(icon, labelCount);
}

DESCRIBE(DailyQuestItem) {
    FIELD(buttonReceive, buttonImmediately, buttonDurning, buttonComplete, notiComplete, notiAds, goComplete, labelDesc,
          labelProgress, progressBar, rewardItems, aniComplete);
    CLICK(buttonReceive, GetReward);
    CLICK(buttonImmediately, OnClickedImmediately);
}

namespace {

using TBL::Data::CDailyQuest;

// The kinds whose text is more than a number; the column Type.
enum { RETURN = 3, WEAPON_ACQUISITION = 7, WEAPON_UPGRADE_COUNT = 15, WEAPON_TRANS_COUNT = 16, MINE_DEFENSE = 17 };

// The text comes from the row's Desc, and Type decides what fills its gaps. Some kinds show the
// target worked out by the notifier, others the plain ReqValue of the row.
std::string Description(const CDailyQuest& row, int target) {
    switch (row.Type()) {
        case RETURN:
            // Type2 names the map here; a value below STORY_MAP is raised to it before the lookup.
            return Text::Format(row.Desc(), Table::Reader().MapData[std::max(App::Enum::STORY_MAP, row.Type2())].Name(),
                                target);
        case WEAPON_ACQUISITION:
        case WEAPON_UPGRADE_COUNT:
        case WEAPON_TRANS_COUNT:
            // A Type2 of 0 asks for no particular grade, so that gap stays blank.
            return Text::Format(row.Desc(), row.Type2() > 0 ? Util::GetWeaponGradeName(row.Type2()) : "",
                                row.ReqValue());
        case MINE_DEFENSE: return Text::Format(row.Desc(), target);
        default: return Text::Format(row.Desc(), row.ReqValue());
    }
}

}  // namespace

// The quest must be among the user's current ones, as its progress is read without a check.
// DailyQuestPanel makes sure of this before it redraws after a claim.
DailyQuestItem::ITEM_STATE DailyQuestItem::StateOf(int quest) {
    const CDailyQuest row = Table::Reader().DailyQuest[quest];
    const App::Net::DailyQuestInfo& progress = *Global::Data::User().DailyQuest()[quest];
    // A state of 0 means already claimed. It is tested first, because the progress of a claimed
    // quest may still reach the target and would offer the reward again.
    if (progress.state == 0) return REWARD_COMPLETE;
    if (progress.value1 >= App::Data::Notifier::QuestTarget(row, progress)) return REWARD_RECEIVE;
    // Below the target, a row with ClearableByAD at 1 offers the video; the others just show that
    // they are under way.
    return row.ClearableByAD() == 1 ? REWARD_ADS : REWARD_DURNING;
}

void DailyQuestItem::SetData(int quest, bool isJustClaimed) {
    // Both click handlers send this ID, so a row reused for another quest must change it here.
    idx = quest;
    const CDailyQuest row = Table::Reader().DailyQuest[idx];
    const App::Net::DailyQuestInfo& progress = *Global::Data::User().DailyQuest()[idx];
    const int target = App::Data::Notifier::QuestTarget(row, progress);
    labelDesc->SetText(Description(row, target));
    labelProgress->SetText(Text::Format("{0} / {1}", progress.value1, target));
    // The cast keeps the fraction: 3 of 4 gives 0.75, where whole numbers would give 0. Without
    // progress the division is skipped.
    progressBar->SetValue(progress.value1 < 1 ? 0 : static_cast<float>(progress.value1) / target);
    rewardItems.icon->SetSpriteName(Table::GenData().ArmsBoxDesc[row.RewardBoxID()].SmallIconSprite());
    rewardItems.labelCount->SetText(Text::Format("x{0:n0}", row.RewardDisplayCount()));

    const ITEM_STATE state = StateOf(idx);
    buttonReceive->SetActive(state == REWARD_RECEIVE);
    buttonImmediately->SetActive(state == REWARD_ADS);
    buttonDurning->SetActive(state == REWARD_DURNING);
    buttonComplete->SetActive(state == REWARD_COMPLETE);
    notiComplete->SetActive(state == REWARD_RECEIVE);
    notiAds->SetActive(state != REWARD_RECEIVE && row.ClearableByAD() == 1);
    goComplete->SetActive(state == REWARD_COMPLETE);
    // The stamp plays just for the row claimed a moment ago, not at an ordinary redraw.
    if (isJustClaimed) aniComplete->Restart("UI_quest_complete");
}

void DailyQuestItem::GetReward() {
    // The row has to sit somewhere below a DailyQuestPanel in the scene.
    GetNode()->GetAbove<DailyQuestPanel>()->Claim(idx);
}

void DailyQuestItem::OnClickedImmediately() {
    GetNode()->GetAbove<DailyQuestPanel>()->ClaimForVideo(idx);
}
