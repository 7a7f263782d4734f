/*
 * Shows the guild's fights on a bar, with a reward box at each count that the table names.
 * UpdateCount lays out the boxes and marks those reached, while Init only restarts the tweens and
 * hides the help, which also hides itself after a few seconds.
 */
#include "screens/raid/RaidPanelDailyRewardGroup.h"

#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/motion/tween/Tween.h"
#include "engine/widgets/Progress.h"
#include "screens/raid/RaidPanelDailyRewardItem.h"
#include "tables/Tables.h"
#include "tables/rows/CRaidReward.h"
#include "ui/widgets/Rows.h"

DESCRIBE(RaidPanelDailyRewardGroup) {
    FIELD(helpObj, itemGrid, buttonHelp, buttonClose, bar, labelCount);
    CLICK(buttonHelp, ShowHelp);
    CLICK(buttonClose, HideHelp);
    METHOD(HideHelp);
}

namespace {

constexpr int BAR_WIDTH = 900;
constexpr float SECONDS_TO_READ = 3;

int MostJoins() {
    int most = 0;
    for (const auto [index, row] : Table::Reader().RaidReward) most = std::max(most, row.JoinCount());
    return most;
}

}  // namespace

void RaidPanelDailyRewardGroup::Init() {
    for (const Ref<Tween>& tween : GetNode()->GetAll<Tween>()) tween->Restart();
    HideHelp();
}

void RaidPanelDailyRewardGroup::UpdateCount(int target) {
    const auto& rewards = Table::Reader().RaidReward;
    // If the largest count were 30, each fight would be 900 / 30 = 30 wide, and the box for 10
    // would stand at 300 - 450 = -150 from the middle. An empty table gives 0 instead of a
    // division by zero.
    const int most = MostJoins(), step = most > 0 ? BAR_WIDTH / most : 0;
    const auto boxes =
        Rows<RaidPanelDailyRewardItem>(itemGrid, Template::Find("UI/Raid/RaidPanelDailyRewardItem"), rewards.Count());
    auto box = boxes.begin();
    for (const auto [index, row] : rewards) {
        (*box)->GetNode()->SetLocalPosition({static_cast<float>(step * row.JoinCount() - BAR_WIDTH / 2), 0, 0});
        (*box++)->SetData(row.JoinCount(), row.RewardBox(), target >= row.JoinCount());
    }
    labelCount->SetText(Text::Of(target));
    bar->SetValue(most > 0 ? static_cast<float>(target) / static_cast<float>(most) : 0);
}

void RaidPanelDailyRewardGroup::ShowHelp() {
    helpObj->SetActive(true);
    // Drops the earlier timer, so another press gives the full reading time again.
    CancelCall("HideHelp");
    CallLater("HideHelp", SECONDS_TO_READ);
}

void RaidPanelDailyRewardGroup::HideHelp() {
    CancelCall("HideHelp");
    helpObj->SetActive(false);
}
