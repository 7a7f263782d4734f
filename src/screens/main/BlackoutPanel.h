#pragma once

#include "battle/mode/BattleScreens.h"
#include "screens/main/PVP_STAT.h"
#include "ui/panels/base/TSBasePanel.h"

class Animator;
class Label;
class UISwipe;

// The power-saving screen: nearly black, at half the frame rate, while the battle goes on undrawn. Only a swipe ends
// it. Panel::ShowBlackoutPanel opens it, under a root and a camera of its own.
class BlackoutPanel : public TSBasePanel, public App::Game::PowerSavingScreen {
    COMPONENT(BlackoutPanel, TSBasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;
    void EndPanel() override;
    void UpdateGameState(bool isStuck) override;
    void DisplayPVPAssetInfo(PVP_STAT state, int64_t remain);
    void SetCoinAnim(bool play);
    void Refresh();

    Ref<Node> chargingObj, alarmObj;
    Ref<UISwipe> swipe;
    Ref<Animator> coinAnim;
    std::vector<Ref<Node>> coinSprites;
    Ref<Sprite> batterySprite, batteryChargingIcon;
    Ref<Label> labelMapName, labelStage, labelGameState, labelBattery, labelDate, labelTime, labelTip;
    Ref<Label> labelPvPTicket, labelDungeonTicket;

private:
    void OnCreate() override;
    void OnFrame() override { UpdateSwipe(); }
    void OnDisable() override { CancelCall("Refresh"); }
    void ShowTip();
    void ShowBattery();
    void ShowClock();
    void DisplayDungeonTicketAssetValue();
    void OnUnlockSliderDragFinished();
    void UpdateSwipe();

    int slideUpDown = 0;  // the bar slides by itself: 1 towards unlocked, -1 back
    int timer = 0;        // refreshes until the next full one
};

// The coins of the power-saving screen rest while a finger is on this node.
class BlackoutPanelButtonEventListener : public Component {
    COMPONENT(BlackoutPanelButtonEventListener, Component)

    void OnPress(bool pressed) { panel->SetCoinAnim(!pressed); }

    Ref<BlackoutPanel> panel;
};
