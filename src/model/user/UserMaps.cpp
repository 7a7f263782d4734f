#include "core/enums/STORY_MAP.h"
#include "core/json/NJson.h"
#include "engine/base/Text.h"
#include "engine/system/Prefs.h"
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
    const Ref<Map> planet = user.CurrentPlayingMap();
    return planet && planet->mapID > 0 ? use(*planet) : use(*user.data);
}

// The best stage of a map as a run began, which its number of earlier returns tells from others.
struct KeptRecord {
    int returns = 0, stage = 0;
    FIELDS(returns, stage);
};

std::string RageKey(const User& user, int mapId) {
    return Text::Format("Rage{0}.{1}", user.Uid(), mapId);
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

// A run that began elsewhere and holds the record by now has beaten at least the last return and its own head start.
int User::EarlierRecord() const {
    const std::string key = Text::Format("Record{0}.{1}", Uid(), CurrentPlayingMapId());
    const int returns = Reborn()->count;
    if (const std::string kept = Prefs::GetString(key); !kept.empty())
        if (const auto record = NJson::Decode<KeptRecord>(kept); record && record->returns == returns)
            return record->stage;

    const bool isBeaten = FarthestStage() >= MaxLv();
    const int stage = isBeaten ? std::max(Reborn()->lastStage, CurrentMapStartMapDescStage()) : MaxLv();
    Prefs::SetString(key, Json::Encode(KeptRecord{.returns = returns, .stage = stage}));
    Prefs::Save();
    return stage;
}

Ref<Net::Account::Reborn>& User::Reborn() const {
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

void User::KeepRage() const {
    Prefs::SetString(RageKey(*this, CurrentPlayingMapId()), Json::Encode(*Rage()));
    Prefs::Save();
}

void User::InitRage() {
    const auto init = [this](Ref<Net::Rage>& rage, int mapId) {
        if (const std::string kept = Prefs::GetString(RageKey(*this, mapId)); !kept.empty())
            rage = NJson::Decode<Ref<Net::Rage>>(kept).value_or(rage);
    };
    init(data->rage, Enum::STORY_MAP);
    for (const Ref<Map>& map : data->maps) init(map->rage, map->mapID);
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
    return std::min(NowMax() + 1, MapRules::LastStage(CurrentPlayingMapId()));
}

// Every run is dealt its coins as it sets off, and loses them with the return.
bool User::IsBetweenRuns() const {
    return !IsPlayingMap() && data->stage <= 1 && data->nowMax == 0 && LatestReborn()->last > 0 && data->luckyCoin &&
           data->luckyCoin->coins.empty();
}

Ref<Map> User::GetMapData(int mapID) const {
    for (const Ref<Map>& map : data->maps)
        if (map->mapID == mapID) return map;
    return nullptr;
}

std::vector<int>* User::GetSlots(int mapID) const {
    if (mapID == Enum::STORY_MAP) return &data->slots;
    const Ref<Map> planet = GetMapData(mapID);
    return planet ? &planet->slots : nullptr;
}

std::vector<int> User::GetMapSlots(int mapID) const {
    const Ref<Map> planet = GetMapData(mapID);
    return planet ? planet->slots : std::vector<int>();
}

void User::ReplaceMapData(Ref<Map> map) {
    MapIdSelected = map->mapID;
    std::erase_if(data->maps, [&](const Ref<Map>& other) { return other->mapID == map->mapID; });
    data->maps.push_back(std::move(map));
    InitRage();
}

int User::BestMaxLv() const {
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
