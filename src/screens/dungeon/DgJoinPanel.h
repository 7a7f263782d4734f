#pragma once

#include "ui/panels/base/BasePanel.h"

class Label;
class Sprite;

// At the door of a dungeon: with whom, how many runs at once, and off. A run that is under way goes on from here.
class DgJoinPanel : public BasePanel {
    COMPONENT(DgJoinPanel, BasePanel)

    void Init(UI_PANEL id, const Args& arguments) override;
    bool ActionAndroidBackButton() override;

private:
    void Refresh();  // once a second, since keys come back
    void ClickBack();
    void ClickParty();
    void ClickLess() { SetRuns(runs - 1); }
    void ClickMore() { SetRuns(runs + 1); }
    void ClickStart();
    void Begin();
    void ClickGoOn();
    void SetRuns(int wanted);

    Ref<Label> labelTitle, labelTip, labelKeys, labelRuns, labelCost, labelStage;
    Ref<Node> buttonBack, buttonParty, buttonLess, buttonMore, buttonStart, buttonGoOn, coverStart, runsGroup;
    Ref<Sprite> signLess, signMore;
    int runs = 1;
};
