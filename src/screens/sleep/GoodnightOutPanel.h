/*
 * Declares the waking window and the Opening that carries the numbers of the night into it. The
 * panel keeps its own copy, so the figures stand still until ShowNight hands in new ones. IsBehind
 * compares whole minutes: 60 and 119 seconds count as the same, 119 and 120 do not.
 */
#pragma once

#include "model/rules/SleepRules.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Slider;
class Sprite;
class TableLayout;

// Wakes the party. What the night has brought can be made more, in steps that cost tickets and then diamonds.
class GoodnightOutPanel : public TSBasePanel {
    COMPONENT(GoodnightOutPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GOODNIGHT_OUT_PANEL;
        App::Game::SleepBonus bonus;
        int stage = 0;
        App::Net::StringMap<int> ores;
        int64_t secondsAsleep = 0;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    // The party has slept on since it was shown.
    bool IsBehind(int64_t secondsAsleep) const { return secondsAsleep / 60 != night.secondsAsleep / 60; }
    void ShowNight(const Opening& now);
    // Whichever asset has changed, the bill is made again for the same steps, so a purchase can
    // turn a bill that was not covered into one that is.
    void UpdateAsset(App::Enum::ASSET) override { SetBill(); }
    bool ActionAndroidBackButton() override;

private:
    void OnCreate() override;
    void OnFrame() override;
    void SetNight();
    void SetBonusValue(int steps);
    void SetBill();
    void SetCost();
    void OnChangeBonusProgress();
    void OnClickShopBtn();
    void ClickReturnBtn();

    Opening night;
    App::Data::DoublingPrice price;  // as shown
    App::Game::SleepBonus::Bill bill;
    // SetBonusValue keeps it between 0 and night.bonus.MostSteps().
    int currentBonusValue = 0;

    Ref<Label> labelMapStage, labelKarma, labelReturn, labelUseTime, labelKarmaNormal, labelKarmDouble,
        labelKarmaTicket, labelDiaCost, labelEventOriginCost, labelEventCost, labelUseCntMax, labelUseTicket,
        labelUseDia, labelCurUseCnt;
    std::vector<Ref<Label>> labelBoxCountList, labelOreCountList;
    Ref<Node> buttonNormal, buttonShop, buttonMail, buttonClose, buttonPlus, buttonMinus;
    Ref<Sprite> signPlus, signMinus;
    Ref<Slider> sliderBonus;
    Ref<Node> goEventIcon, goEventLabel, goNormalLabel, objButtonNormalDisable;
    Ref<TableLayout> gridEvent;
};
