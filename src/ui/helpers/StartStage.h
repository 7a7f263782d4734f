#pragma once

// Beginning a run at a later stage, for dragon food.
namespace GameStatUtil {

int StartStageMin();
int StartStageMax();
int CalculateStartStageFoodCost();

}  // namespace GameStatUtil

// Whether the player last chose to pay with it; kept on the device.
namespace UILocalSaveUtil {

void SetUserUseRecordAssetStartStage(bool flag);
bool GetUserUseRecordAssetStartStage();

}  // namespace UILocalSaveUtil
