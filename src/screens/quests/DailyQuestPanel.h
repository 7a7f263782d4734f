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
    void Reload() override { executeData(); }
    void Claim(int quest);
    void ClaimForVideo(int quest);

private:
    void OnCreate() override;
    void executeData();
    void SetList();
    void MoveByState();
    void ShowRows(int justClaimed = 0);
    void SetLabel();
    void SetFocus();
    void ShowClaimed(int quest);
    // The present was looked at.
    void SetItemComplete(int quest);
    static void SendClaim(int quest, const Lease<DailyQuestPanel>& screen, bool covered);

    Ref<TabContainer> tabDailyQuest;
    Ref<Node> buttonClose, goComplete, grid;
    Ref<Label> labelBubble, labelRemainQuest;
    Ref<ScrollView> mPanel;
    Template questPref;

    std::vector<int> board;   // the day's quests in their own order
    std::vector<int> quests;  // the same from the top down
};
