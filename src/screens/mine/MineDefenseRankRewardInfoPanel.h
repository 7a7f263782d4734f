#pragma once

#include "net/records/RewardList.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class ScrollView;
class Sprite;
class ZYUIPartclePlay;

// Yesterday's place in the mine or the cave, and what it brought; the account holds it by now. The player's line of
// yesterday is that of the model.
class MineDefenseRankRewardInfoPanel : public TSBasePanel {
    COMPONENT(MineDefenseRankRewardInfoPanel, TSBasePanel)
    enum RANK_REWARD_TYPE { MINE_DEFENSE, CAVE };
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::MINE_DEFENCE_RANK_REWARD_INFO_PANEL;
        RANK_REWARD_TYPE type = MINE_DEFENSE;
        int ranked = 0;  // how many took part
        int count = 0;   // diamonds from the mine, boxes from the cave
        int box = 0;     // the kind of those
    };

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
    Opening shown;
};
