#pragma once

#include "engine/scene/Node.h"
#include "screens/main/PVP_STAT.h"

class Label;

// Duels on the main screen: the tickets, and the button that looks for an opponent. Whoever is found is fought at the
// next stage. Nobody duels while the day's league is counted.
class MainPanelPVPAssetInfoGroup : public Component {
    COMPONENT(MainPanelPVPAssetInfoGroup, Component)

    void Init();              // also when the stage is loaded anew, which sends a waiting opponent away
    void SetPvPTimer();       // each second
    void ClickPvPStartBtn();  // also for duels that follow by themselves, so it says nothing without a ticket

private:
    PVP_STAT NextState() const;
    void SetPvPBtnStats();
    void DisplayPVPAssetInfo();
    void OnClickStartPVPButton();
    void OnClickPvPCancelButton();
    void OnClickPvPTicketBuyButton();

    Ref<Node> normalSet, searchingSet, clearTimeSet, buttonStart, buttonCancel, buttonBuyTicket;
    Ref<Label> label;

    PVP_STAT pvpStat = PVP_STAT::WATING;
    bool isPvPGetNextData = false;  // the server is asked for an opponent
};
