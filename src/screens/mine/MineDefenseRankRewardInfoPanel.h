#pragma once

#include "net/records/RewardList.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class ScrollView;
class Sprite;
class ZYUIPartclePlay;

// Yesterday's place in the mine or the cave, and what it brought; the account holds it by now. The player's line of
// yesterday is that of the model. Arguments: RANK_REWARD_TYPE, the rewards, [the box they came in, how many were
// ranked, how many of that box].
class MineDefenseRankRewardInfoPanel : public TSBasePanel {
    COMPONENT(MineDefenseRankRewardInfoPanel, TSBasePanel)
    enum RANK_REWARD_TYPE { MINE_DEFENSE, CAVE };

    void Init(UI_PANEL id, const Args& arguments) override;
    // Lists several rewards where one has its picture and number.
    void SetRewardItems(const App::Net::RewardList& rewards);

private:
    void ShowMine();
    void ShowCave();
    void ShowRecord(int ranking, const std::string& reached, int playTime);
    std::string Percentage(int ranking, std::string_view format) const;

    Ref<Node> buttonConfirm, fanfareEffectGrid, itemTable;
    Ref<Label> labelTitle, labelRecord, labelWave, labelPercent, labelWaveTime, labelRewardCount;
    Ref<Sprite> iconShop;
    Ref<ScrollView> scrollView;
    Ref<ZYUIPartclePlay> partclePlayFanfare;
};
