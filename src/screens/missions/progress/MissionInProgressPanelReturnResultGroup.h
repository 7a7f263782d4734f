#pragma once

#include "core/numbers/BigInteger.h"
#include "engine/scene/Node.h"
#include "net/records/RewardList.h"

class CommonItem;
class Grid;
class Label;
class Sprite;
class TableLayout;

// Who has come home, after how long, and what they bring. That pops in piece by piece.
class MissionInProgressPanelReturnResultGroup : public Component {
    COMPONENT(MissionInProgressPanelReturnResultGroup, Component)

    struct Homecoming {
        std::string mission;  // its name
        int64_t seconds = 0;  // under way
        std::vector<int> party;
        App::Net::RewardList finds;
        BigInteger coins;
        int guildPoints = 0;
        bool hasEndedGuildMission = false;
    };

    void SetData(const Homecoming& home);
    void RepositionGrids();
    void StartRewardAnimations();

private:
    void ShowParty(const std::vector<int>& party);
    void PlayRewardAnimation();

    std::vector<Ref<Node>> objs;
    std::vector<Ref<Sprite>> icons, backs;
    Ref<TableLayout> tableContents;
    Ref<Grid> grid, rewardGrid;
    Ref<Label> labelName, labelTime;

    std::vector<Ref<CommonItem>> rewardItems;
    size_t animCount = 0;  // slots that are in
};
