#pragma once

#include <optional>
#include <vector>

#include "core/json/Record.h"
#include "net/protocol/StringMap.h"
#include "net/records/Rage.h"
#include "net/records/RewardList.h"

namespace App::Net {

// A party member during a cave run.
struct CaveMember : Core::Record {
    int idx = 0;  // 0: an empty slot
    int grade = 0;
    float hp = 0;  // fraction of the maximum
    float distance = 0;
    std::optional<std::vector<int>> luckyCoinBuffs;
    HAS_FIELDS;

    // Enters a run: full health, no distance, no buffs.
    Ref<CaveMember> Init();
    // Empties the slot.
    Ref<CaveMember> Reset();
    void AddLCBuffs(int id);
    void RemoveLCBuffs(int id);
};

// A cave run, saved after every event so that it can be resumed exactly.
struct CaveData : Core::Record {
    int seed = 0;
    int seedIndex = 0;      // values drawn from the generator so far
    int luckyCoinToss = 0;  // generator position of the current lucky-coin draw
    int luckyCoinAdCount = 0;
    bool isEnd = false;  // the current event has ended
    int trackId = 0;
    int eventId = 0;  // 0 between events
    float distance = 0;
    int playTime = 0;
    std::optional<StringMap<int>> encounterCount;  // by event id
    std::vector<Ref<CaveMember>> pcList;
    std::vector<int> banList;
    float dashGauge = 0;
    Ref<Rage> rage;
    std::optional<RewardList> rewards;
    HAS_FIELDS;

    // Back to the entrance; party, bans and gauges stay.
    Ref<CaveData> Init();
    void AddRewardArmbox(int boxId);
    int GetRewardCount() const;
    void IncrementEncounterCount(int id);
};

// All that the server keeps of the cave.
struct CCaveInfo : Core::Record {
    // What was bought at the current goods stop.
    struct ShopBuyList : Core::Record {
        float dist = 0;
        std::vector<int> list;
        HAS_FIELDS;
    };

    Ref<CaveData> data;        // the stored run, if any
    std::vector<int> booster;  // held for the next run
    Ref<ShopBuyList> shopBuyList;
    HAS_FIELDS;
};

// The player's best in the cave.
struct CaveRecord : Core::Record {
    int playTimeRecord = 0;
    float distanceRecord = 0;
    HAS_FIELDS;
};

}  // namespace App::Net
