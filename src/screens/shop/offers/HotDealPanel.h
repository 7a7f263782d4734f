#pragma once

#include "net/records/StatsList.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;

// The hot deal: a few copies of one weapon, for a few hours.
class HotDealPanel : public TSBasePanel {
    COMPONENT(HotDealPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void UpdateAsset(App::Enum::ASSET type) override;
    void Reload() override { SetData(); }

private:
    struct Power {
        RECORD(Power)
        Ref<Node> go;
        Ref<Label> labelTitle, labelStat;
    };

    void OnFrame() override;
    void SetData();
    void SetButton();
    static void ShowStats(const std::vector<Power>& lines, const App::StatsList& stats);
    void ClickBuy();
    void OnBought();
    void ClickPlusDiamond();

    Ref<Label> labelName, labelGrade, labelCount, labelTime, labelCost, labelLackCost;
    Ref<Sprite> iconWeapon, ribbonGrade;
    Ref<Node> buttonClose, buttonPlusDiamond, buttonBuy, buttonLack;
    std::vector<Power> equip, have;  // what it gives while it is worn, and by being owned
};
