/*
 * Declares the panel that raises a unit by one grade. Its Opening names the unit, and the panel
 * keeps only that index, looking the unit up again for each redraw and click, so a grade stored
 * meanwhile is picked up.
 */
#pragma once

#include "screens/heroes/growth/GradeUpResultGroup.h"
#include "ui/panels/base/TSBasePanel.h"

class Label;
class Sprite;

// Raises a hero or the helper by one grade: what it changes, what it takes, and why it cannot be.
class GradeUpPanel : public TSBasePanel {
    COMPONENT(GradeUpPanel, TSBasePanel)
    struct Opening {
        static constexpr UI_PANEL PANEL = UI_PANEL::GRADE_UP_PANEL;
        int unit = 0;
    };

    void Init(UI_PANEL id, const Args& arguments) override;
    void Reload() override;
    void UpdateCharInfo(int idx, bool resetList) override;

private:
    void OnCreate() override;
    void SetCharInfo();
    void SetUpgardeBtn();
    void ClickUpgradeBtn(const Ref<Node>& button);
    void ClickAbuseBtn();
    void OnClikcButtonClose();
    void OnGradeUp();
    // The visible node is itself the state, so there is no separate flag to keep in step; hiding
    // the node is what frees the buttons again.
    bool IsResultShown() const { return resultGroup->GetNode()->IsActive(); }

    Ref<GradeUpResultGroup> resultGroup;
    // The two buttons ending in _Over serve steps that take seals, the other two those that don't.
    Ref<Node> buttonUpgrade, buttonUpgradeDisabled, buttonUpgrade_Over, buttonUpgradeDisabled_Over, buttonClose,
        skillHint;
    // The parts that make sense only for a hero; they are hidden for the helper.
    std::vector<Ref<Node>> heroValues;
    Ref<Sprite> characterImage, sprExpTransCostIcon, sprExpTransCostDisableIcon;
    Ref<Label> labelName, labelPrevLevel, labelNextLevel, labelPrevAtk, labelNextAtk, labelPrevDef, labelNextDef,
        labelPrevHp, labelNextHp, helperHint;
    Ref<Label> labelGuideUpgradeDisabled, labelGuideUpgradeDisabledOver;
    Ref<Label> labelExpCost, labelExpCostDisabled, labelExpCost_Over, labelExpCostDisabled_Over;
    Ref<Label> labelExpTransCost_Over, labelExpTransCostDisabled_Over;
    std::vector<Ref<Tween>> arrowTweens;
    Ref<Node> effect;
    int charIdx = 0;
    // Init clears it, so it holds for one opening of the panel.
    bool isReported = false;
};
