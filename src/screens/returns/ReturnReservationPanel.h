#pragma once

#include "battle/mode/BattleScreens.h"
#include "ui/panels/base/TSBasePanel.h"
#include "ui/widgets/HeldStep.h"

class Label;
class ReturnReservationPanelMapGroup;
class Slider;
class UIButtonSet;

// Plans a return that the party makes by itself: after which stage, whether doubled, and where play goes on.
// It only stores the plan in the player's model; the stage mode carries it out.
class ReturnReservationPanel : public TSBasePanel, public App::Game::ReturnReservationScreen {
    COMPONENT(ReturnReservationPanel, TSBasePanel)

    void OnCreate() override;
    void Init(UI_PANEL id, const Args& arguments) override;
    void OpenAniEndEvent() override;
    void OnFrame() override;
    void UpdateWarpState() override;
    void Refresh();

    void OnClickWeaponCountBtn(bool isUp) { SetStageValue(reservationStage + (isUp ? 1 : -1), false); }

private:
    void SetData(bool isRefresh);
    void SetStageValue(int stageValue, bool isChangeEvent);
    void MoveSlider(float share);
    int FirstStage() const;
    void SetReservationBtn();
    void SetExpBonusItemsGroup();
    void SetUseDragonInfo();

    void OnChange();
    void OnClickButtonUseDragon();
    void OnClickReservation(bool isBonus);

    Ref<ReturnReservationPanelMapGroup> mapItemGroup;
    Ref<Node> mainGroup, groupSale, groupSaleIcon, disableGroup, expBonusGroup, expBonusTweenGroup;
    Ref<Label> labelOriginPrice, labelSalePrice, labelDiaCost, labelExpBonus, labelTicket, labelFuel,
        labelDragonFoodAsset;
    Ref<Node> buttonReservation, buttonBonusReservation, buttonUseDragon, iconCheckUseDragon;
    std::vector<Ref<Node>> expTicketIcons;
    Ref<Node> buttonGroup, warpGroup, dragonFoodGroup, dragonFoodAssetGrp;
    Ref<UIButtonSet> buttonSetUseDragon;
    Ref<Node> GOCloseBtn, GOPlusBtn, GOMinusBtn;
    Ref<Sprite> signPlus, signMinus;
    Ref<Slider> GOReservationStageBarBG;
    Ref<Label> LBReservationStageCount, LBNowStageCount, LBRewardCostInfo, LBBonusRewardCostInfo;

    int reservationStage = 0;
    int nowStage = 0;           // the highest cleared
    int dragonFood = 0;         // its asset when chosen
    int shownPrice = 0;         // of doubling the karma of that stage
    bool isClickEvent = false;  // the screen itself moves the slider

    HeldStep held;  // plus or minus
};
