/*
 * Keeps the state of a cave run and its members: resets them, and notes buffs, rewards and
 * encounters. The optional collections stay unset until their first entry, so the adding methods
 * create them and the reading ones take unset as empty. The resetting methods return the object
 * itself, so that calls can be chained.
 */
#include "net/records/CaveData.h"

#include "core/enums/REWARD_TYPE.h"

namespace App::Net {

FIELDS_OF(CaveMember, idx, grade, hp, distance, luckyCoinBuffs);
FIELDS_OF(CaveData, seed, seedIndex, luckyCoinToss, luckyCoinAdCount, isEnd, trackId, eventId, distance, playTime,
          encounterCount, pcList, banList, dashGauge, rage, rewards);
FIELDS_OF(CCaveInfo::ShopBuyList, dist, list);
FIELDS_OF(CCaveInfo, data, booster, shopBuyList);
FIELDS_OF(CaveRecord, playTimeRecord, distanceRecord);

Ref<CaveMember> CaveMember::Init() {
    hp = 1;
    distance = 0;
    luckyCoinBuffs.reset();
    return this;
}

Ref<CaveMember> CaveMember::Reset() {
    idx = grade = 0;
    hp = distance = 0;
    luckyCoinBuffs.reset();
    return this;
}

void CaveMember::AddLCBuffs(int id) {
    if (!luckyCoinBuffs) luckyCoinBuffs.emplace();
    luckyCoinBuffs->push_back(id);
}

// Takes out the first match only: removing 5 from 5, 7, 5 leaves 7, 5. An absent id changes
// nothing.
void CaveMember::RemoveLCBuffs(int id) {
    if (!luckyCoinBuffs) return;
    const auto buff = std::ranges::find(*luckyCoinBuffs, id);
    if (buff != luckyCoinBuffs->end()) luckyCoinBuffs->erase(buff);
}

Ref<CaveData> CaveData::Init() {
    rewards.reset();
    isEnd = false;
    // Cleared together, because seedIndex counts the draws made from this seed.
    seed = seedIndex = 0;
    luckyCoinToss = luckyCoinAdCount = 0;
    trackId = eventId = 0;
    distance = 0;
    playTime = 0;
    return this;
}

void CaveData::AddRewardArmbox(int boxId) {
    if (!rewards) rewards.emplace();
    rewards->push_back(Make<RewardItem>(static_cast<int>(Enum::REWARD_TYPE::ARMS_BOX), 1, boxId));
}

int CaveData::GetRewardCount() const {
    return rewards ? static_cast<int>(rewards->size()) : 0;
}

void CaveData::IncrementEncounterCount(int id) {
    if (!encounterCount) encounterCount.emplace();
    // GetOr gives 0 for an id not met before, so its first encounter stores 1.
    encounterCount->Add(id, encounterCount->GetOr(id) + 1);
}

}  // namespace App::Net
