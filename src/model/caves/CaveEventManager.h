#pragma once

#include <vector>

#include "model/caves/CaveTableData.h"
#include "model/caves/SeededRandom.h"
#include "net/records/CaveData.h"

namespace App::Data {

// All chance of one cave run: which track each cave has, and what the party meets there. The server seeds it and can
// replay it, so which draws are made, and in which order, must never change. Rows that a pick does not find are empty.
class CaveEventManager {
public:
    static constexpr int METRES = 100, SLOTS = 10, SLOT_METRES = METRES / SLOTS;  // of a cave

    // Where a distance lies. Caves count from 1, slots from 0.
    static int CaveAt(float distance);
    static int SlotAt(float distance);

    // Stands where the saved run stood.
    void InitFromSaveData(const Net::CaveData& run, int caveId);
    void GoToNextCave(int caveId) { LoadTrack(caveId, 0, 0); }

    int RandomIndex() const { return randomIndex; }  // draws so far
    int CurrentTrackIdx() const { return currentTrackIdx; }
    // Where each box of this cave lies, in metres from its entrance.
    const std::vector<int>& RewardDistList() const { return rewardDistList; }

    TBL::Data::CCaveEvent GetCaveEvent(int slot) const;
    // The monsters of the last battle that was picked.
    const std::vector<TBL::Data::CCavelLevelData>& GetCaveLevelData() const;

    std::vector<TBL::Data::CCaveBuffInfo> PickLuckyCoinCaveBuffInfo(int category);
    int PickPartyMemberIndex(int maxParty) { return GetSeededRandom(maxParty); }
    TBL::Data::CCavelLevelInfo PickMonsterCaveLevelInfo(TBL::Data::CCaveEvent event);
    std::vector<TBL::Data::CCaveShop> PickCaveShopProduct(TBL::Data::CCaveEvent event);
    TBL::Data::CCaveForked PickCaveForked(TBL::Data::CCaveEvent event);
    TBL::Data::CCaveEvent PickRndEvent();

private:
    void InitSeed(int seed, int steps);
    int GetSeededRandom(int max);
    void LoadTrack(int caveId, int eventId, int trackId);
    TBL::Data::CCaveTrack PickTrackWithRate(int groupId);
    TBL::Data::CCaveEvent PickEvent(int eventType);
    template <class Rows, class Weight>
    auto PickWithRate(const Rows& rows, Weight weight);

    CaveTableData tables;
    SeededRandom seededRandom{0};
    int randomIndex = 0;
    int currentTrackIdx = 0;
    int currentLevelId = 0;
    std::vector<TBL::Data::CCaveEvent> eventList;  // by slot
    std::vector<int> rewardDistList;
};

}  // namespace App::Data
