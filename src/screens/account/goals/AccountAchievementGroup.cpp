/*
 * Builds the two lists of the goals page and gives their rows the ids to show. Init shows one list
 * and hides the other; SetList and SetTutorialList sort ids into a vector, and the grid then asks
 * for a row by its index in that vector. After a claim the rows call the Reset methods, which
 * renew the panel's dots and then sort again.
 */
#include "screens/account/goals/AccountAchievementGroup.h"

#include <map>

#include "core/enums/STORY_MAP.h"
#include "model/rules/TutorialMissions.h"
#include "model/user/User.h"
#include "screens/account/AccountInfoPanel.h"
#include "screens/account/goals/AchiItem.h"
#include "screens/account/goals/TutorialItem.h"
#include "tables/Tables.h"
#include "tables/rows/CAchievement.h"
#include "ui/widgets/ZYUIWrapContent.h"

DESCRIBE(AccountAchievementGroup) {
    FIELD(achievementGroup, tutorialGroup, gridAchievement, gridTutorial);
    METHOD(ResetAchiList);
}

namespace {

constexpr int MOST_ROWS = 8, ROWS_OF_A_LONG_LIST = 7, LESSONS_IN_VIEW = 3;

}  // namespace

void AccountAchievementGroup::Init(App::Enum::UI_TAB_TYPE tab) {
    const bool isLessons = tab == App::Enum::UI_TAB_TYPE::TAB_ACCOUNT_MISSIONS;
    achievementGroup->SetActive(!isLessons);
    tutorialGroup->SetActive(isLessons);
    isLessons ? SetTutorialList() : SetList();
}

void AccountAchievementGroup::Refresh() {
    // Only the rows in view are drawn anew, and the ids are not sorted again, so a row that
    // becomes claimable keeps its place until the list is next built.
    for (const Ref<AchiItem>& row : gridAchievement->GetNode()->GetAllBelow<AchiItem>(Node::SHOWN_ONLY)) row->Refresh();
    if (tutorialGroup->IsActive()) gridTutorial->UpdateChildren();
}

void AccountAchievementGroup::ResetAchiList() {
    CheckNotify();
    SetList();
}

void AccountAchievementGroup::ResetTutoList() {
    CheckNotify();
    SetTutorialList();
}

void AccountAchievementGroup::CheckNotify() {
    if (const auto screen = GetNode()->GetAbove<AccountInfoPanel>()) screen->CheckNotify(false);
}

void AccountAchievementGroup::SetList() {
    const int map = Global::Data::User().CurrentPlayingMapId();
    nowItems.clear();
    // Achievements tied to a map other than the current one are left out.
    for (const auto [id, row] : Table::Reader().Achievement)
        if (row.MapID() == App::Enum::ANY_MAP || row.MapID() == map) nowItems.push_back(id);
    // Sorts by the order of the State values, and equal states keep the table's order. If 1 is in
    // progress, 2 and 4 are claimable and 3 is completed, the list becomes 2, 4, 1, 3.
    std::ranges::stable_sort(nowItems, {}, &AchiItem::StateOf);

    const int count = static_cast<int>(nowItems.size());
    // Up to 8 entries ask for as many rows as there are; 9 or more ask for 7, and the rows are
    // reused as the list scrolls.
    gridAchievement->Show<AchiItem>(Template::Find("UI/Achi/AchiItem"), count > MOST_ROWS ? ROWS_OF_A_LONG_LIST : count,
                                    count, On(this, &AccountAchievementGroup::OnInitializeItem));
}

void AccountAchievementGroup::SetTutorialList() {
    using namespace App::Data::TutorialMissions;
    // Ordered by state, then by the two reward conditions. It is a multimap so that missions with
    // the same three values are all kept. A mission for which StateOf gives nothing is not listed.
    std::multimap<std::tuple<State, int, int>, int> missions;
    for (const auto [id, row] : Table::Reader().Tutorial)
        if (const auto state = StateOf(row))
            missions.emplace(std::tuple(*state, row.RewardConditionReborn(), row.RewardConditionStage()), id);
    tutorialItems.clear();
    for (const auto& [place, id] : missions) tutorialItems.push_back(id);

    gridTutorial->Show<TutorialItem>(Template::Find("UI/Achi/TutorialItem"), LESSONS_IN_VIEW,
                                     static_cast<int>(tutorialItems.size()),
                                     On(this, &AccountAchievementGroup::OnInitializeTutoItem));
}

void AccountAchievementGroup::OnInitializeItem(AchiItem& row, int index) {
    row.Init(nowItems[index]);
}

void AccountAchievementGroup::OnInitializeTutoItem(TutorialItem& row, int index) {
    row.Init(tutorialItems[index]);
}
