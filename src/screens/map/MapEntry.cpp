#include "screens/map/MapEntry.h"

#include "core/settings/CInfo.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "model/units/Helper.h"
#include "model/user/User.h"
#include "net/connection/ApiTrans.h"
#include "net/operations/Stages.h"
#include "screens/chances/LuckyCoinRows.h"
#include "tables/rows/CMapData.h"
#include "ui/panels/Panel.h"

namespace MapEntry {
namespace {

using App::Enum::ASSET;
using App::Enum::STORY_MAP;
using App::Net::MapIn;

// A run begins with the first coin, if the map has one for this party level, and without boosts.
void ResetLuckyCoin(int mapId) {
    const auto coin = Make<App::Net::LuckyCoin>();
    coin->coins = {LuckyCoinRows(mapId).contains(1) ? 1 : 0, 0, 0};
    Global::Data::User().SetLuckyCoin(coin);
}

void TakeRewards(App::Data::User& user, const App::Net::JumpReward& rewards) {
    for (const auto& [box, count] : rewards.box) user.AddBoxInven(ToInt(box), count, 0);
    for (const auto& [asset, amount] : rewards.candy) user.Assets()[ToInt(asset)]->Calculator(amount);
}

void BeginRun(int mapId, const MapIn::Ack& ack) {
    App::Data::User& user = Global::Data::User();
    user.MapIdSelected = ack.map ? ack.map->mapID : mapId;
    user.MapStartStage = ack.stageNo;
    if (mapId == STORY_MAP)
        user.SetScenarioStartMapDescStartStage(ack.stageNo);
    else
        user.ReplaceMapData(ack.map);

    user.Assets()[ASSET::GOLD]->SetCost("0");
    if (ack.mapTicket) user.MapTicket()->Set(*ack.mapTicket);
    if (ack.remainDragonFood) user.Assets()[ASSET::DRAGON_FOOD_1]->SetCost(ack.remainDragonFood->value);
    if (ack.rewards) TakeRewards(user, *ack.rewards);
    if (ack.stageReward) user.ApplyStageReward(*ack.stageReward);

    for (const auto& [idx, character] : user.CharacterInven()) character->level.SetValue(1);
    if (user.Helper()) user.Helper()->LevelUp(1);
    Global::UI::Panel().LoadStageScene(false);
}

}  // namespace

void Send(int mapId, std::vector<int> party, bool isUseFood, Action onRefused) {
    ResetLuckyCoin(mapId);
    if (mapId == STORY_MAP)
        for (const int idx : party) Global::Data::User().AddPartyUnit(idx);

    const auto request = Make<MapIn::Req>();
    request->mapID = mapId;
    request->joins = std::move(party);
    request->isUseFood = isUseFood;
    App::Net::ApiTrans::Inst().PushSync(
        request, [mapId, onRefused](const std::string& result, const std::string& reply, const auto&) {
            const Ref<MapIn::Ack> ack = result == "success" ? NJson::Decode<MapIn::Ack>(reply) : nullptr;
            if (ack)
                BeginRun(mapId, *ack);
            else
                onRefused();
        });
}

int ReturnsOn(int mapId) {
    const App::Data::User& user = Global::Data::User();
    if (mapId == STORY_MAP) return user.ScenarioReborn()->count;
    const auto planet = user.GetMapData(mapId);
    return planet && planet->reborn ? planet->reborn->count : 0;
}

int BestStageOn(int mapId) {
    const App::Data::User& user = Global::Data::User();
    if (mapId == STORY_MAP) return user.ScenarioMaxLv();
    const auto planet = user.GetMapData(mapId);
    return planet ? planet->maxLv : 0;
}

std::string FramedName(const TBL::Data::CMapData& row) {
    return Global::Info().Language == "JP" ? row.Name() : Text::Format("< {0} >", row.Name());
}

}  // namespace MapEntry
