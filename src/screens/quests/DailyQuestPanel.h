#pragma once

#include "engine/content/Template.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class ScrollView;
class TabContainer;

// The quests of the day. A finished one gives its present, and some count as finished for a video.
class DailyQuestPanel : public TSBasePanel {
    COMPONENT(DailyQuestPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Claim(int quest);
    void ClaimForVideo(int quest);

private:
    void OnCreate() override;
    void OnFrame() override;
    void executeData();
    void SetList();
    void MoveByState();
    void ShowRows(int justClaimed = 0);
    void SetLabel();
    void SetFocus();
    // The present was looked at.
    void SetItemComplete(int quest);
    static void SendClaim(int quest, const Lease<DailyQuestPanel>& screen, bool covered);

    Ref<TabContainer> tabDailyQuest;
    Ref<Node> buttonClose, goComplete, grid;
    Ref<Label> labelBubble, labelRemainQuest;
    Ref<ScrollView> mPanel;
    Template questPref;

    std::vector<int> quests;  // from the top down
};
