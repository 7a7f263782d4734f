#pragma once

#include "engine/scene/Node.h"
#include "net/records/Guild.h"
#include "tables/rows/CGoldenbell.h"

class Label;
class Sprite;
class TableLayout;
class ZYUIPartclePlay;

// A golden bell: to be rung while the pot simmers, once by the whole guild. Then it shows who did it.
class GoldenBellItem : public Component {
    COMPONENT(GoldenBellItem, Component)

    // All bells of the table, below that node.
    static void ShowAll(const Ref<Node>& list);

    void Init(TBL::Data::CGoldenbell bell);
    // It was paid for: it rings, and then all bells beside it are drawn anew.
    void InitGoldenbell();

private:
    void OnDisable() override;
    void SetData();
    void SetSaleGrp();
    void SetSoldOutGrp(const App::Net::Guild::Bell& bell);
    void ClickBuyBtn();
    Routine Goldenbell();

    Ref<Node> goSaleGrp, goSoldOutGrp, goBellIconGrp, goBuyCover, goCrown, buttonBuy;
    Ref<Label> labelItemName, labelRewardCnt, labelSoldOutRewardCnt, labelDesc, labelGoldenDesc, labelAccountName;
    Ref<Label> labelDisableText;
    Ref<Sprite> spBellIcon, spAccountIcon, spRewardIcon, spSoldOutRewardIcon;
    std::vector<Ref<Sprite>> rewardGrounds;

    TBL::Data::CGoldenbell item;
    Ref<ZYUIPartclePlay> partcle;
};
