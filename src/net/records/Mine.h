#pragma once

#include <string>
#include <vector>

#include "core/json/Record.h"

namespace App::Net {

// The player's best in mine defence.
struct Mine : Core::Record {
    int bestWaveRecord = 0;
    HAS_FIELDS;
};

// A party member during a run.
struct MineMember : Core::Record {
    int idx = 0;
    int Level = 0;
    int Grade = 0;
    HAS_FIELDS;
};

// One of the three item slots.
struct MineItem : Core::Record {
    int idx = 0;  // a MineADCapsule row, -100 for an empty slot
    int isUse = 0;
    HAS_FIELDS;
};

// A prepared wave.
struct MineWave : Core::Record {
    int idx = 0;  // a MineLevelInfo row
    bool isRandom = false;
    bool isBonus = false;
    HAS_FIELDS;
};

// A run of mine defence, as saved after every wave.
struct MineData : Core::Record {
    int idx = 0;  // the wave reached
    int startIdx = 0;
    std::string gold;
    int playTime = 0;
    float goldBonusCount = 0;
    int rageCount = 0;
    double rageTime = 0;                 // milliseconds toward the next charge
    std::vector<Ref<MineWave>> mapList;  // from the current wave on
    std::vector<Ref<MineMember>> firstPlayList;
    std::vector<Ref<MineMember>> firstHoldList;
    std::vector<Ref<MineMember>> playList;  // fighting
    std::vector<Ref<MineMember>> holdList;  // waiting
    std::vector<Ref<MineItem>> slotList;
    HAS_FIELDS;
};

}  // namespace App::Net
