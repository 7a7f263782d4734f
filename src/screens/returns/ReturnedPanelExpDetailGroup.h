/*
 * Declares the component that breaks down a return's karma; Init opens and fills it, and the close
 * button merely hides its node, so that the same one can be opened again.
 */
#pragma once

#include "core/numbers/BigInteger.h"
#include "engine/scene/Node.h"

class Label;
class TableLayout;

// Where the karma of the last return came from, bonus by bonus.
class ReturnedPanelExpDetailGroup : public Component {
    COMPONENT(ReturnedPanelExpDetailGroup, Component)

    void Init(const BigInteger& expReward);
    void SetData(const BigInteger& expReward);
    void OnClickButtonClose() { GetNode()->SetActive(false); }

private:
    Ref<Node> doubleBonusInfoObj, eventBuffBonusInfoObj, buttonClose;
    Ref<TableLayout> itemGrid;
    Ref<Label> labelStageTitle, labelStageExp, labelTeamLvTitle, labelTeamLvExp;
    Ref<Label> labelBuffTitle, labelBuffExp, labelItemExp, labelLuckyCoinExp;
};
