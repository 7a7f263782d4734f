#pragma once

#include <deque>
#include <map>

#include "net/records/RewardList.h"
#include "ui/panels/base/BasePanel.h"

class Label;
class Sprite;
class ZYUIPartclePlay;

// For a template to carry: the best kind of box that the player holds. A touch opens all of that kind, and what was in
// them scrolls through a small window. No screen has it.
class BattleBoxInfoPanel : public BasePanel {
    COMPONENT(BattleBoxInfoPanel, BasePanel)

    BattleBoxInfoPanel();
    ~BattleBoxInfoPanel() override;

    void Init(UI_PANEL id, const Args& arguments) override;
    void BoxItemClick();
    // Shows the boxes held now.
    void SetBoxIcon();

    Ref<Node> GOBoxIconGrp, GOBgEffectGrp, GOEffectGrp;
    Ref<Sprite> SPBoxIcon;
    Ref<Label> LBInfoWindow, LBCount;

private:
    struct StrRow {
        std::string str;
        int steps;  // that it still stands in the window
    };

    void OnEnable() override { isSender = false; }
    void OnFrame() override;
    void onBoxOpenRecv(const App::Net::RewardList& found);
    Routine OpeningBox();
    void OpenBoxEff();
    void SetBgEffect(const std::string& name);
    bool BoradcostPanel();

    int nowBoxIdx = 0;
    bool isSender = false;  // a request or the opening is under way

    std::deque<StrRow> msgs;
    bool isBroadcost = false;
    float broadcostTick = 0;
    size_t totalCnt = 0;  // lines in the window

    std::map<std::string, Ref<ZYUIPartclePlay>> partclePaly;
    std::map<std::string, Lease<Node>> bgEff;
};
