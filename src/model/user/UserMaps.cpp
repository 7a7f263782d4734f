/*
 * Answers where the player is and how far they have come, on the story map or on a planet. A
 * planet is being played when an entry of data->maps is in state PLAY; with none, the account's
 * own fields count. Accessors such as Stage, Slots and Reborn go through OnPlayedMap, so the same
 * call reaches other storage once that state changes. Queries such as highMaxLv and LatestReborn
 * look at the account and its planets together.
 */
#include "core/enums/STORY_MAP.h"
#include "model/rules/MapRules.h"
#include "model/user/User.h"
#include "net/records/LuckyCoin.h"
#include "tables/Tables.h"
#include "tables/rows/CMapData.h"

namespace App::Data {
namespace {

using Map = Net::Account::Map;

// A planet's entry and the account name their progress alike; this gives `use` the one being played.
template <class Use>
decltype(auto) OnPlayedMap(const User& user, Use use) {
    // `use` is compiled for both types and has to return the same type for each. When it returns a
    // reference, decltype(auto) passes that on, and the reference lasts only as long as the entry
    // stays in data->maps or the account lives.
    const Ref<Map> planet = user.CurrentPlayingMap();
    return planet && planet->mapID > 0 ? use(*planet) : use(*user.data);
}

int WarpLenShare(const Ref<Map>& map) {
    return Table::Reader().MapData[map->mapID].WarpLenShare();
}

}  // namespace

Ref<Map> User::CurrentPlayingMap() const {
    for (const Ref<Map>& map : data->maps)
        if (map->state == Enum::MAP_STATE_TYPE::PLAY) return map;
    return nullptr;
}

int User::CurrentMapID() const {
    // No planet in play reads as 0 here, but as STORY_MAP in CurrentPlayingMapId, which is the one
    // used for table look-ups.
    const Ref<Map> planet = CurrentPlayingMap();
    return planet ? planet->mapID : 0;
}

int User::CurrentPlayingMapId() const {
    const Ref<Map> planet = CurrentPlayingMap();
    return planet ? planet->mapID : Enum::STORY_MAP;
}

std::string User::CurrentMapName() const {
    return Table::Reader().MapData[CurrentPlayingMapId()].Name();
}

int User::Stage() const {
    return OnPlayedMap(*this, [](auto& map) { return map.stage; });
}

void User::SetStage(int stage) {
    // Being on a stage means the one before it is done. With nowMax 9 and maxLv 20, SetStage(12)
    // gives nowMax 11 and leaves maxLv at 20. Neither value drops when the stage goes down.
    OnPlayedMap(*this, [stage](auto& map) {
        map.stage = stage;
        map.maxLv = std::max(map.maxLv, stage);
        map.nowMax = std::max(map.nowMax, stage - 1);
    });
}

int User::NowMax() const {
    return OnPlayedMap(*this, [](auto& map) { return map.nowMax; });
}

void User::SetNowMax(int stage) {
    OnPlayedMap(*this, [stage](auto& map) { map.nowMax = stage; });
}

int User::MaxLv() const {
    return OnPlayedMap(*this, [](auto& map) { return map.maxLv; });
}

Ref<Net::Account::Reborn>& User::Reborn() const {
    // The explicit `auto&` is needed here and in the accessors below: without it the lambda would
    // return a copy, which cannot bind to the returned reference.
    return OnPlayedMap(
        *this, [](auto& map) -> auto& { return map.reborn; });
}

std::vector<int>& User::Slots() const {
    return OnPlayedMap(
        *this, [](auto& map) -> auto& { return map.slots; });
}

Ref<Net::Rage>& User::Rage() const {
    return OnPlayedMap(
        *this, [](auto& map) -> auto& { return map.rage; });
}

User::StageRewardMap& User::StageReward() const {
    return OnPlayedMap(
        *this, [](auto& map) -> auto& { return map.stageReward; });
}

void User::ApplyStageReward(const StageRewardMap& rewards) {
    StageReward() = rewards;
}

int User::CurrentMapStartMapDescStage() const {
    const auto& start = IsPlayingMap() ? CurrentPlayingMap()->startDesc : data->startScenarioDesc;
    return start ? start->startStage : 0;
}

int User::FarthestStage() const {
    // One past the last finished stage, but not beyond the map's end: with 50 stages, nowMax 30
    // gives 31, and both 49 and 50 give 50.
    return std::min(NowMax() + 1, MapRules::LastStage(CurrentPlayingMapId()));
}

// Every run is dealt its coins as it sets off, and loses them with the return.
bool User::IsBetweenRuns() const {
    // The test for a planet comes first, as the fields after it are the story map's. A player who
    // has not returned yet fails on `last`, and a missing coin record does not count as an empty
    // one.
    return !IsPlayingMap() && data->stage <= 1 && data->nowMax == 0 && LatestReborn()->last > 0 && data->luckyCoin &&
           data->luckyCoin->coins.empty();
}

Ref<Map> User::GetMapData(int mapID) const {
    for (const Ref<Map>& map : data->maps)
        if (map->mapID == mapID) return map;
    return nullptr;
}

std::vector<int>* User::GetSlots(int mapID) const {
    // Hands out the live list, so changes reach the account; null means the player has no such
    // planet.
    if (mapID == Enum::STORY_MAP) return &data->slots;
    const Ref<Map> planet = GetMapData(mapID);
    return planet ? &planet->slots : nullptr;
}

std::vector<int> User::GetMapSlots(int mapID) const {
    // Searches the planets alone and gives a copy, empty for an unknown map.
    const Ref<Map> planet = GetMapData(mapID);
    return planet ? planet->slots : std::vector<int>();
}

void User::ReplaceMapData(Ref<Map> map) {
    // The id is read first because `map` is moved from at the end. Erasing before the push keeps
    // one entry per mapID, and references into the old entry must not be used afterwards.
    MapIdSelected = map->mapID;
    std::erase_if(data->maps, [&](const Ref<Map>& other) { return other->mapID == map->mapID; });
    data->maps.push_back(std::move(map));
}

int User::BestMaxLv() const {
    // A planet with share 0 counts for itself alone. With the story at 80, a share 1 planet at 120
    // and a share 0 planet at 200, the answer is 120, but 200 while that last planet is being
    // played. highMaxLv gives 200 in both cases.
    if (IsPlayingMap() && WarpLenShare(CurrentPlayingMap()) == 0) return MaxLv();
    int best = data->maxLv;
    for (const Ref<Map>& map : data->maps)
        if (WarpLenShare(map) == 1) best = std::max(best, map->maxLv);
    return best;
}

int User::highMaxLv() const {
    int best = data->maxLv;
    for (const Ref<Map>& map : data->maps) best = std::max(best, map->maxLv);
    return best;
}

Ref<Net::Account::Reborn> User::LatestReborn() const {
    // The story map's record must exist, while a planet's may be null. On equal `last` values the
    // earlier candidate stays, beginning with the story map's.
    Ref<Net::Account::Reborn> latest = data->reborn;
    for (const Ref<Map>& map : data->maps)
        if (map->reborn && map->reborn->last > latest->last) latest = map->reborn;
    return latest;
}

int User::AllSumRebornCount() const {
    int count = data->reborn->count;
    for (const Ref<Map>& map : data->maps)
        if (map->reborn) count += map->reborn->count;
    return count;
}

}  // namespace App::Data
