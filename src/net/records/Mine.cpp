/*
 * Lists the serialized fields of the mine defence best record and of a saved run with its members,
 * items and waves.
 */
#include "net/records/Mine.h"

namespace App::Net {

FIELDS_OF(Mine, bestWaveRecord);
FIELDS_OF(MineMember, idx, Level, Grade);
FIELDS_OF(MineItem, idx, isUse);
FIELDS_OF(MineWave, idx, isRandom, isBonus);
FIELDS_OF(MineData, idx, startIdx, gold, playTime, goldBonusCount, rageCount, rageTime, mapList, firstPlayList,
          firstHoldList, playList, holdList, slotList);

}  // namespace App::Net
