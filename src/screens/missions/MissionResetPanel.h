#pragma once

#include "net/records/SoloMission.h"
#include "screens/map/PlanetFuelBuyPanel.h"

class Label;
class UIButtonSet;

// Exchanges the missions on offer for new ones, for a ticket. A touch on one sends somebody there instead.
class MissionResetPanel : public TSBasePanel, public MissionResetScreen {
    COMPONENT(MissionResetPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override { SetData(); }
    void SetButtonState() override;

private:
    void OnCreate() override;
    void SetData();
    void SetItems();
    void SetDisplay(bool hasMissions);
    void OnTouchMission(const App::Net::SoloMission& mission);
    void OnClickButtonResetMissions();
    void ResetMissions();
    Routine PlayResettingAnimation();

    // The first six have a tween that holds two places for them.
    Ref<Node> titleObj, buttonClose, buttonResetMisisons, remainingCharacterGroup, resettingAnimObj, itemGrid;
    Ref<Node> listSet, emptySet, remainingCharacterItemGrid, buttonTween;
    Ref<UIButtonSet> buttonResetMissionsSet;
    Ref<Label> labelGuide1;
};
