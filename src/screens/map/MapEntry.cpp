#include "screens/map/MapEntry.h"

#include "core/settings/CInfo.h"
#include "engine/base/Text.h"
#include "model/rules/Runs.h"
#include "model/user/User.h"
#include "net/connection/Ask.h"
#include "screens/chances/LuckyCoinRows.h"
#include "tables/rows/CMapData.h"
#include "ui/panels/Panel.h"

namespace MapEntry {
namespace {

using App::Enum::STORY_MAP;
using App::Net::MapIn;

// A run begins with the first coin, if the map has one for this party level, and without boosts.
void ResetLuckyCoin(int mapId) {
    const auto coin = Make<App::Net::LuckyCoin>();
    coin->coins = {LuckyCoinRows(mapId).contains(1) ? 1 : 0, 0, 0};
    Global::Data::User().SetLuckyCoin(coin);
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
    const auto begin = [mapId](const MapIn::Ack& ack) {
        App::Data::Take(ack, mapId);
        Global::UI::Panel().LoadStageScene(false);
    };
    const auto refused = [onRefused](const std::string& result) {
        App::Net::ShowRefusal(result);
        onRefused();
    };
    Ask<MapIn>(request, begin, refused, {.covered = true});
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
