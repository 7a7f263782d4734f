#pragma once

#include "tables/rows/CCandyReward.h"
#include "ui/panels/base/TSBasePanel.h"

class GuildOreChallengeListItem;
class Label;
class UIButtonSet;

// The player sets themselves a goal for the season's ore, above their record, and pays for it.
class GuildOreChallengePanel : public TSBasePanel {
    COMPONENT(GuildOreChallengePanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void UpdateAsset(App::Enum::ASSET type) override;
    void SetChallangeIndex(int idx);

private:
    void SetListItems();
    void SetRecord();
    void SetButton();
    void OnClickButtonChallenge();

    Ref<Node> itemGrid, buttonClose, buttonChallenge;
    Ref<UIButtonSet> buttonSetChallenge;
    Ref<Label> labelHint, labelRecordTitle, labelMyRecord;

    std::vector<Ref<GuildOreChallengeListItem>> items;
    std::vector<TBL::Data::CCandyReward> targetList;
    int targetIndex = 0;  // 0: none chosen
};
