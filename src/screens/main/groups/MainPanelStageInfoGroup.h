#pragma once

#include "engine/scene/Node.h"

class Label;
class TableLayout;
class ZYUIPartclePlay;

// The ribbon of the main screen: map, stage and record. During a jump it counts the stages passed over.
class MainPanelStageInfoGroup : public Component {
    COMPONENT(MainPanelStageInfoGroup, Component)

    void Init();
    // From here on, stages beyond the present record count as extending it.
    void SetMaxStage();
    void UpdateInfo(int stage);
    // What it asks for may have been done since, or have become possible.
    void ShowGoal();
    void StartWarp(int stages);
    void OnEndWarpProcess();

    Ref<Node> mainContainer, warpSet, antiMacroSet, fxPivot;
    Ref<TableLayout> tableCurrent, tableMaxRecord;
    Ref<Label> labelMapName, labelCurrentStage, labelMaxRecordTitle, labelMaxRecord, labelGoal, labelJump,
        labelJumpStage;
    Ref<Label> labelCurrentStage1, labelCurrentStage2;  // the night form
    int shownStage = 0;

private:
    Routine WarpProcess(int targetStage, float wait);
    void EndWarp();
    void SettleCounter();

    Ref<ZYUIPartclePlay> fxWarp;
    Routine warp;
    int originMaxStage = 0;
    int lostStage = 0;  // that the party has stepped back from, until it is won
};
