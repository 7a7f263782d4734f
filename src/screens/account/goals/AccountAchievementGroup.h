#pragma once

#include "core/enums/UI_TAB_TYPE.h"
#include "engine/scene/Node.h"

class AchiItem;
class TutorialItem;
class ZYUIWrapContent;

// Honours and lessons, one list at a time: what can be claimed first, what is done last.
class AccountAchievementGroup : public Component {
    COMPONENT(AccountAchievementGroup, Component)

    void Init(App::Enum::UI_TAB_TYPE tab);

    // Draws the rows anew in place, as the battle goes on behind the page.
    void Refresh();
    // After a claim.
    void ResetAchiList();
    void ResetTutoList();

private:
    void SetList();
    void SetTutorialList();
    void OnInitializeItem(AchiItem& row, int index);
    void OnInitializeTutoItem(TutorialItem& row, int index);
    void CheckNotify();

    Ref<Node> achievementGroup, tutorialGroup;
    Ref<ZYUIWrapContent> gridAchievement, gridTutorial;

    std::vector<int> nowItems, tutorialItems;  // ids, from the top down
};
