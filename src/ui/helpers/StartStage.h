#pragma once

class UIButtonSet;

// Beginning a run at a later stage, for dragon food.
namespace GameStatUtil {

int StartStageMin();
int StartStageMax();
int CalculateStartStageFoodCost();

// The key of the text that says why no run on that map begins so; null when one can, for its food. A planned return
// counts as made.
const char* WhyNoStartStage(int mapId, bool isPlanned = false);
// Whether the party has all that it takes.
bool CanUseStartStage(int mapId);
// The button of a planned return's map.
void ShowPlannedStartStage(UIButtonSet& button, int mapId);

}  // namespace GameStatUtil

// Whether the player last chose to pay with it; kept on the device.
namespace UILocalSaveUtil {

void SetUserUseRecordAssetStartStage(bool flag);
bool GetUserUseRecordAssetStartStage();

}  // namespace UILocalSaveUtil
